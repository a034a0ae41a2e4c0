using System.Collections;

namespace Quorvex;

/// <summary>
/// A data object that takes part in loading. It is kept while its bundle is open, so what the program writes into it stays.
/// </summary>
public abstract class DataAsset : IDestroyable
{
    public string Name { get; set; } = "";
    public bool IsDestroyed { get; private set; }

    /// <summary>All fields are filled; comes once, also to objects inside others.</summary>
    public virtual void OnActivated() { }

    public virtual void OnDestroyed() { }

    /// <summary>A fresh object with the same template fields; all else starts as constructed. What they refer to is shared.</summary>
    public static T Instantiate<T>(T source) where T : DataAsset
    {
        var copy = (T)FieldPath.Create(source.GetType());
        copy.Name = source.Name;
        foreach (var member in Member.Of(source.GetType()))
            if (!Member.IsSignal(member.Type))
                member.Set(copy, member.Get(source) is IList list ? Copy(list) : member.Get(source));
        copy.OnActivated();
        return copy;
    }

    public void Destroy()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        OnDestroyed();
    }

    private static IList Copy(IList list)
    {
        if (list is Array array)
            return (IList)array.Clone();
        var copy = (IList)FieldPath.Create(list.GetType());
        foreach (var item in list)
            copy.Add(item);
        return copy;
    }
}
