using Vantorel.Engine;

namespace Vantorel;

/// <summary>The base of all widgets and forms: it tells what the player does through slots, and switches groups of its objects together.</summary>
public abstract class UIBase : Component
{
    /// <summary>For testers: shows what masks hide.</summary>
    public static bool disableMasks;

    public SoundTags Sound = SoundTags.None;

    /// <summary>Whether a form that embeds the widget gives it back to the pool afterwards, instead of destroying it.</summary>
    public bool ShouldReturnInPoolByInvariantContentsForms;

    public readonly UIAction LocalAnimationsSpeedChangedEvent = new();

    [Authored] readonly List<LogicalGroup> _logicalGroups = [];

    UIRect? rect;
    List<(UIAction Slot, Action<UIEventArgs> Handler)>? heard;

    /// <summary>The widget's own rectangle.</summary>
    public UIRect rectTransform => rect ??= Object.Get<UIRect>()!;

    /// <summary>Fills a row or a widget from data of its kind.</summary>
    public virtual void RefreshUIBase<T>(T[] parameters) { }

    /// <summary>Whether the gamepad must not leave the widget now.</summary>
    public virtual bool NavigationIsLocked() => false;

    /// <summary>
    /// Tells whoever has subscribed to the slot, and then all that the widget lies in, from the inside out. Without arguments they hear only who sent it.
    /// </summary>
    public void InvokeUIAction(UIAction action, UIEventArgs? args = null)
    {
        args ??= new(this);
        action.ActionReference?.Invoke(args);
        if (Hearers(action) is { } hearers)
            foreach (var hear in hearers)
                hear(args);
    }

    /// <summary>The same with a value.</summary>
    public void InvokeUIAction<T>(UIAction<T> action, T value) => InvokeUIAction(action, new UIEventArgsWithObj(this, value));

    /// <summary>
    /// Hears what the widgets in it tell through a slot that their class shares, wherever a list has taken them from. Others of that class are none of its
    /// business. It is said once, when the widget is created.
    /// </summary>
    protected void Subscribe<T>(UIAction<T> slot, Action<T> handler) => Hear(slot, args => handler(UIAction<T>.ValueIn(args)));

    /// <summary>The same, and tells it on through a slot of its own.</summary>
    protected void PassOn<T>(UIAction<T> slot, UIAction<T> own) => Subscribe(slot, value => InvokeUIAction(own, value));

    /// <summary>For screens, which hear the rows of their page until they end.</summary>
    internal void Hear(UIAction slot, Action<UIEventArgs> handler) => (heard ??= []).Add((slot, handler));

    internal void Unhear(UIAction slot, Action<UIEventArgs> handler) => heard?.Remove((slot, handler));

    /// <summary>The rectangle of that name, its own one before those below.</summary>
    public UIRect? GetTransformByName(string name) =>
        Object.Name == name ? rectTransform : Object.Childrens().FirstOrDefault(one => one.Name == name && one.Get<UIRect>() != null)?.Get<UIRect>();

    public void PlaySound() => GuiSoundController.PlaySound(Sound);

    public LogicalGroup? GetLogicalGroup(string name) => _logicalGroups.Find(group => group.name == name);

    public void EnableLogicalGroup(string name) => ActivateDeactivateLogicalGroupsWidgets(GetLogicalGroup(name), true);

    public void DisableLogicalGroup(string name) => ActivateDeactivateLogicalGroupsWidgets(GetLogicalGroup(name), false);

    [Given]
    public void EnableLogicalGroups(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            EnableLogicalGroup(name);
    }

    public void DisableLogicalGroups(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            DisableLogicalGroup(name);
    }

    [Given] public void EnableAllLogicalGroups() => _logicalGroups.ForEach(group => ActivateDeactivateLogicalGroupsWidgets(group, true));

    public void DisableAllLogicalGroups() => _logicalGroups.ForEach(group => ActivateDeactivateLogicalGroupsWidgets(group, false));

    /// <summary>Switches the objects of a group; what the group says of itself stays as it is.</summary>
    public static void ActivateDeactivateLogicalGroupsWidgets(LogicalGroup? group, bool active)
    {
        foreach (var widget in group?.widgets ?? [])
            if (widget.Alive())
                widget.Active = active;
    }

    /// <summary>Hurries everything here and below that moves by itself.</summary>
    public void ChangeILocalSpeedChangableItemsSpeed(float speed)
    {
        var moving = new List<ILocalAnimationSpeedChangable>();
        Object.GetAllBelow(moving, inactiveToo: true);
        foreach (var one in moving)
            one.ChangeSpeed(speed);
        InvokeUIAction(LocalAnimationsSpeedChangedEvent, new UIEventArgsWithObj(null, speed));
    }

    protected override void OnFirstFrame()
    {
        if (!disableMasks)
            return;
        var masks = new List<Mask>();
        Object.GetAllBelow(masks, inactiveToo: true);
        foreach (var mask in masks)
            mask.Enabled = false;
    }

    // Found before anybody is told: whoever hears it may move the row to another list, or close the window.
    List<Action<UIEventArgs>>? Hearers(UIAction slot)
    {
        List<Action<UIEventArgs>>? found = null;
        for (var at = Object; at != null; at = at.Parent)
            foreach (var component in at.Components)
                if (component is UIBase { heard: { } all })
                    foreach (var (known, handler) in all)
                        if (known == slot)
                            (found ??= []).Add(handler);
        return found;
    }

    /// <summary>
    /// A slot through which a widget tells what happened. Handlers are called in the order in which they came. A template raises it by its name:
    /// click="CloseEvent". Where a class shares one among its widgets, nobody subscribes to the slot itself: what lies around a widget hears it.
    /// </summary>
    public class UIAction : ICallable
    {
        public Action<UIEventArgs>? ActionReference { get; private set; }

        public void Subscribe(Action<UIEventArgs> handler) => ActionReference += handler;

        public void Unsubscribe(Action<UIEventArgs> handler) => ActionReference -= handler;

        void ICallable.Call(Component owner, object? argument) => ((UIBase)owner).InvokeUIAction(this, ArgumentsFor((UIBase)owner, argument));

        private protected virtual UIEventArgs ArgumentsFor(UIBase owner, object? argument) => new(owner);
    }

    /// <summary>A slot that tells something with a value: click="TabClicked(2)", or the value that the widget itself raises.</summary>
    public sealed class UIAction<T> : UIAction
    {
        /// <summary>The value in what such a slot has raised.</summary>
        public static T ValueIn(UIEventArgs args) => UIEventArgsWithObj.GetParameter(args) is T value ? value : default!;

        private protected override UIEventArgs ArgumentsFor(UIBase owner, object? argument) =>
            new UIEventArgsWithObj(owner, argument is T ? argument : default(T));
    }

    /// <summary>Objects of a widget that are shown and hidden together. The template names them.</summary>
    public sealed class LogicalGroup
    {
        public string name = "";
        public List<SceneObject> widgets = [];

        bool enabled = true;

        public bool Enabled
        {
            get => enabled;
            set
            {
                enabled = value;
                ActivateDeactivateLogicalGroupsWidgets(this, value);
            }
        }
    }
}
