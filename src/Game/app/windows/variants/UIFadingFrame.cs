using System.Collections;

namespace Quorvex.Game;

/// <summary>A frame outside the stack of windows that comes and goes as a whole. From the moment it goes it takes no more taps.</summary>
public abstract class UIFadingFrame : Component
{
    [Slot] protected Group m_Group;

    private TaskHandle? m_Anim;

    public bool Show
    {
        get => Node.Active && m_Group.Blocks;
        set
        {
            m_Anim?.Stop();
            m_Group.Blocks = value;
            if (value)
                Node.Active = true;
            else if (!Node.Active)
                return;
            m_Anim = StartTask(FadeWhole(value));
        }
    }

    protected abstract IEnumerator Fade(bool isOpen);

    private IEnumerator FadeWhole(bool isOpen)
    {
        yield return Fade(isOpen);
        if (!isOpen)
            Node.Active = false;
    }
}
