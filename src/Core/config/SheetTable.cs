namespace Quorvex;

/// <summary>What a lookup makes of the data sheet. After a load it is made anew when somebody asks.</summary>
internal sealed class SheetTable<T>(Func<T> make) where T : class
{
    private volatile Made? made;

    public T Value
    {
        get
        {
            var edition = CoreObjectProxyManager.Instance.Edition;
            if (this.made is not { } made || made.Edition != edition) this.made = made = new(edition, make());
            return made.Table;
        }
    }

    public void Reset() => made = null;

    private sealed record Made(int Edition, T Table);
}
