/*
 * Fills a long list with rows that are used again. The base class gets a row from
 * CreateViewsHolder and has it filled by UpdateViewsHolder. What a row shows follows from its
 * index alone, so nothing is stored for a player, and a name belongs to a place: adding or
 * dropping at the front changes the count, not who stands first.
 */
namespace Quorvex.Game;

/// <summary>Ten thousand players, of whom only those in view exist.</summary>
public sealed class GalleryList : RecyclingList
{
    private static readonly string[] Names = ["Odalys", "Marlow", "Бруно", "龙骑士", "Tamsin", "يسرى", "Ömer", "さくら", "Pia", "민준"];
    /// <summary>
    /// Each is the beginning of a sprite's name with its bracket still open; Show adds the end that
    /// closes it.
    /// </summary>
    private static readonly string[] Faces =
    [
        "common(backdrops/human cards/lantern-guard", "rare(backdrops/devil cards/hex-mother", "epic(backdrops/human cards/royal-lancer",
        "rare(backdrops/fusion cards/moss-golem", "legendary(backdrops/fusion cards/storm-weaver",
    ];

    [Slot] private UiNode m_RowPrefab;

    public void Add() => Insert(0, 1);

    public void Drop() => Remove(0, 1);

    public void End() => ScrollTo(Count - 1, 1, 1, 0.5f);

    public void Top() => ScrollTo(0, 0, 0, 0.5f);

    protected override void OnStart()
    {
        base.OnStart();
        Reset(10000);
    }

    protected override ItemHolder CreateViewsHolder(int item)
    {
        var holder = new Row();
        holder.Init(m_RowPrefab, item);
        return holder;
    }

    protected override void UpdateViewsHolder(ItemHolder holder) => ((Row)holder).Show(holder.ItemIndex);

    private sealed class Row : ItemHolder
    {
        /// <summary>
        /// CollectViews fills these, and must have run before Show.
        /// </summary>
        private Label name = null!, place = null!;
        private Image face = null!;

        public void Show(int item)
        {
            // Names and faces go round by remainder: item 12 gets the name at index 2, "Бруно",
            // the face at index 2, and place #13.
            name.Text = Names[item % Names.Length];
            place.Text = $"#{item + 1}";
            face.Sprite = Assets.Art.Sprite($"shapes/avatar.{Faces[item % Faces.Length]} backdrops/foot-shade)");
        }

        protected override void CollectViews()
        {
            (name, place) = (Find<Label>("Name"), Find<Label>("Place"));
            face = Find<Image>("Face");
        }

        private T Find<T>(string node) where T : class => Root.GetBelow(node)!.Get<T>()!;
    }
}
