namespace Quorvex.Game;

/// <summary>Shows what will be made of what, and makes all of it with one tap.</summary>
[Window("SYNTHESIZE_WINDOW")]
public sealed class UIQuickSynthWindow : UIAnimatedWindow
{
    private const float HeightAround = 410, RowHeight = 226, MostHeight = 1540;

    [Slot] private UiNode m_RecipesRoot;
    [Slot] private UISynthRecipe m_RecipePrefab;
    [Slot] private Button m_SynthButton;
    [Slot] private Label m_CostText;

    private readonly List<UISynthRecipe> m_RecipesContent = new(8);
    private SynthRecipe? m_Recipe;

    public void Show(SynthRecipe recipe)
    {
        m_Recipe = recipe;
        m_RecipesRoot.DestroyChildren();
        m_RecipesContent.Clear();
        m_CostText.Text = Text.Of($"{recipe.Cost:N0} <sprite=gold>");
        var chain = new List<SynthRecipe.Item>();
        foreach (var operation in recipe.Operations)
        {
            if (m_RecipesContent.Exists(row => row.HasItem(operation)))
                continue;
            chain.Clear();
            recipe.GetChain(operation, chain);
            m_RecipesContent.Add(m_RecipePrefab.Instantiate(m_RecipesRoot));
            m_RecipesContent[^1].Assign(chain);
        }
        Height = Math.Min(MostHeight, HeightAround + m_RecipesContent.Count * RowHeight);
        Show();
    }

    protected override void OnCreate()
    {
        m_SynthButton.Click.Add(() => UILobby.Instance?.Synthesize(m_Recipe!, Close));
        this.Follow(CloseWhenOver);
    }

    /// <summary>The player has other things now than those it was planned with.</summary>
    private void CloseWhenOver()
    {
        if (m_Recipe is { } recipe && !recipe.Validate())
            Close();
    }
}
