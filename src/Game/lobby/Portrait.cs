namespace Quorvex.Game;

/// <summary>The face of a player in lists and in the town. Each account has one for good.</summary>
public sealed class Portrait : Component
{
    /// <summary>Metal of the frame, race of the backdrop and drawing, such as "epic/human/royal-lancer".</summary>
    [Slot] private string[] m_Faces = [];

    public void Show(int account)
    {
        var face = m_Faces[(int)((uint)account * 2654435761 % (uint)m_Faces.Length)].Split('/');
        Node.Get<Image>()!.Sprite = Assets.Art.Sprite($"shapes/avatar.{face[0]}(backdrops/{face[1]} cards/{face[2]} backdrops/foot-shade)");
    }
}
