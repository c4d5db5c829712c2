namespace Vantorel.Engine;

/// <summary>Something that a content file declares under a name. It is made when it is first asked for, and then shared.</summary>
sealed class DeclaredAsset
{
    readonly ContentElement text;
    readonly Scope scope;
    object? value;
    bool making;

    public DeclaredAsset(ContentElement text, Scope scope)
    {
        (this.text, this.scope) = (text, scope);
        Name = text.Needed("name");
        Type = char.IsLower(text.Kind[0]) ? AssetKinds.Declared(text).Type : ContentClasses.Find(text, typeof(object));
    }

    public string Name { get; }
    public Type Type { get; }
    public ContentElement Text => text;

    public object Value
    {
        get
        {
            if (value != null)
                return value;
            if (making)
                throw text.Fault($"\"{Name}\" needs itself to be made");
            making = true;
            try
            {
                return value = char.IsLower(text.Kind[0]) ? AssetKinds.Declared(text).Read(text, scope) : Settings();
            }
            finally
            {
                making = false;
            }
        }
    }

    /// <summary>Gives up its hold on what it has made; the answer takes it back if somebody else holds it.</summary>
    public Action Loosen()
    {
        var loose = new WeakReference<object?>(value);
        value = null;
        return () => loose.TryGetTarget(out value);
    }

    object Settings()
    {
        var entry = Entry.Read(text, scope);
        entry.Take("name");
        var made = FieldReader.Record(Type, entry).Make(null)!;
        if (made is Thing thing)
            thing.Name = Name;
        return made;
    }
}
