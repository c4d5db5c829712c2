using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormCustomSupportStrings;

namespace Vantorel;

/// <summary>Lets the player write to us, and sends that with what the screen that opened it has to say. What was written stays until it has arrived.</summary>
/// <param name="dataToSend">Goes along under its own keys; "body" stands before the player's words.</param>
public sealed class CustomSupportTool : ToolBase
{
    readonly IReadOnlyDictionary<string, string> dataToSend;
    bool isOnItsWay;

    public CustomSupportTool(MapView? view, IReadOnlyDictionary<string, string> dataToSend) : base(view)
    {
        this.dataToSend = dataToSend;
        IgnoreAndroidBackButton = true;
        HasForm<UIFormCustomSupport>(form =>
        {
            var longest = RulesContext.Client.Config.Constants.support_message_max_chars;
            form.SetupForm(longest, longest, Words.EmailFilter, "");
            Subscribe(form.OnApplyCallback, () => Send(form));
            Subscribe(form.OnCancelCallback, () => Destroy());
        }, modal: true, canvasName: UIFormManager.MAIN_CANVAS);
    }

    /// <summary>What travels. The player is named as statistics name him: his identifier would open the account.</summary>
    public static Dictionary<string, string> Letter(IReadOnlyDictionary<string, string> data, string email, string description)
    {
        var letter = data.Where(part => part.Key != "to").ToDictionary();
        letter["email"] = email;
        letter["uid"] = StatUtils.getStatsUID();
        letter["name"] = UserInfo.Instance.userName ?? "";
        letter["device_uid"] = Device.Id;
        letter["body"] = data.GetValueOrDefault("body", "") + "\n" + description;
        return letter;
    }

    void Send(UIFormCustomSupport form)
    {
        // Whoever writes on has the button again.
        if (isOnItsWay)
            return;
        isOnItsWay = true;
        form.SetEnabledToApplyButton(false);
        App.get.SendSupportDataImmediately(Json.Write(Letter(dataToSend, form.MailAddressInput.Written, form.DescriptionInput.Written)), hasArrived =>
        {
            isOnItsWay = false;
            if (hasArrived)
            {
                ShowMessage(Words.Sent);
                Destroy();
                return;
            }
            ShowMessage(Words.NotSent, MessageDetailsType.Critical);
            if (form.Alive())
                form.SetEnabledToApplyButton(true);
        });
    }
}
