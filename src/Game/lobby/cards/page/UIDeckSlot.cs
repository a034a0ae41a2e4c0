namespace Quorvex.Game;

/// <summary>A place of the deck. It lights up and breathes while the player chooses one for a new card.</summary>
public sealed class UIDeckSlot : UICardSlot
{
    private static readonly string[] Clips = ["normal", "highlighted"];

    [Slot] private ClipPlayer m_Clips;

    public enum State { Normal, Highlighted }

    public State state
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            m_Clips.Play(Clips[(int)value]);
        }
    }
}
