/*
 * Supplies texts for the yes/no input dialog; FormSample opens the form, calls Fill and names the
 * picture after the form's type.
 */
namespace Vantorel;

sealed class InputDialogSample : FormSample<UIFormMessageInputYesNo>
{
    protected override void Fill(UIFormMessageInputYesNo form)
    {
        form.SetupForm("Ask to join", "Send", "Cancel", "Say why they should take you", maxMessageSymbolsCount: 20, showCloseButton: true);
        form.MessageAboveInput = "The Wind Otters take new crew. Their Skipper reads every line.";
    }
}
