using Vantorel;

return VerbRunner.Run(args);
