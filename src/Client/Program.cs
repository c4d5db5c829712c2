// Hands the arguments to VerbRunner and exits with the code it returns.
return VerbRunner.Run(args);
