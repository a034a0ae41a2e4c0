/*
 * Builds the scene on the first visit and afterwards only switches it on and off, in turn with the
 * wallpaper.
 */
namespace Quorvex.Game;

/// <summary>A small scene behind the page: who is tapped strikes.</summary>
public sealed class GalleryWorld : Component, IPointerClick
{
    [Slot] private Node m_ScenePrefab, m_Wallpaper;
    [Slot] private Label m_Picked;

    private Node? scene;

    /// <summary>Called by the pager.</summary>
    public void OnPageEnter()
    {
        scene ??= m_ScenePrefab.Instantiate();
        scene.Active = true;
        m_Wallpaper.Active = false;
    }

    public void OnPageLeave()
    {
        scene?.Active = false;
        m_Wallpaper.Active = true;
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        // A tap that hits nothing leaves the last name standing.
        if (Camera.Main is not { } camera || Physics.Ray(camera.Ray(pointer.Position)) is not { } hit)
            return;
        m_Picked.Text = hit.Node.Name;
        hit.Node.Get<Figure>()?.Strike(0.4f, 0.9f);
    }

    /// <summary>
    /// The scene was not put under this node, so it is destroyed here by hand.
    /// </summary>
    protected override void OnDestroyed() => scene?.Destroy();
}
