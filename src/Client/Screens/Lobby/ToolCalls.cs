using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets data drive a screen: it calls operations by their names, and presses buttons.</summary>
public static class ToolCalls
{
    public static void InvokeMethod(this ToolBase tool, string methodName, JsonMap? parameters) => ToolOperations.Invoke(tool, methodName, parameters);

    /// <param name="removeChildTool">Closes what is in front of this screen first, whether or not there is such an operation.</param>
    public static void InvokeMethodNoParams(this ToolBase tool, string methodName, bool removeChildTool)
    {
        if (removeChildTool)
            tool.RemoveChildTool();
        ToolOperations.Invoke(tool, methodName);
    }

    /// <summary>The same for an operation that takes parameters, without any.</summary>
    public static void InvokeMethodNullParams(this ToolBase tool, string methodName, bool removeChildTool)
    {
        if (removeChildTool)
            tool.RemoveChildTool();
        tool.InvokeMethod(methodName, null);
    }

    /// <summary>What the operation answers; null when it doesn't, or when there is none.</summary>
    [Given] public static object? InvokeMethodNoParamsWithReturnValue(this ToolBase tool, string methodName) => ToolOperations.Invoke(tool, methodName);

    /// <summary>Presses a widget of one of the tool's forms, as soon as the form is there.</summary>
    /// <param name="formName">Its class, with or without a namespace.</param>
    public static void PushFormWidget(this ToolBase tool, string formName, string widgetName)
    {
        if (tool.GetFormProxy(formName.Split('.', ':')[^1]) is not { } proxy)
            return;
        tool.RemoveChildTool();
        proxy.Setup((shown, _) => ClickWidget(shown.FormInstance?.GetTransformByName(widgetName)));
    }

    /// <summary>Presses the first control that can be seen at or under a widget.</summary>
    public static void ClickWidget(UIRect? widget)
    {
        if (widget == null)
            return;
        if (widget.Object.GetBelow<WZ_Btn>() is { } button)
            button.OnPointerClick(new PointerEvent());
        else if (widget.Object.GetBelow<UISelectableItem>() is { } item)
            item.OnPointerClick(null);
        else if (widget.Object.GetBelow<UITrigger>() is { } trigger)
            trigger.OnPointerClick(null);
    }

    /// <summary>Tells the player something in front of the screen.</summary>
    /// <param name="parameters">
    /// "title", "message" and "buttonText", with "localized" when they are no keys; "buttonResource" and "buttonContentType" name members of their types.
    /// </param>
    public static void open_popup(this ToolBase tool, JsonMap parameters)
    {
        tool.RemoveChildTool();
        tool.Open(new PopupInfoTool(tool.View, new()
        {
            title = Text("title"),
            description = Text("message"),
            localized = Text("localized").Equals(bool.TrueString, StringComparison.OrdinalIgnoreCase),
            buttons =
            [
                new()
                {
                    text = Text("buttonText"),
                    content_type = Member<PopupButton.ContentType>("buttonContentType"),
                    icon_resource_type = Member<ResourceType>("buttonResource"),
                },
            ],
        }));

        string Text(string key) => StringUtils.TextForm(parameters.GetValueOrDefault(key));

        // No member, or a wrong one, is the first.
        T Member<T>(string key) where T : struct, Enum => EnumUtils.TryParse<T>(Text(key), out var value) ? value : default;
    }
}
