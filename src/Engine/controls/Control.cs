using System.Numerics;

namespace Quorvex;

/// <summary>What buttons, toggles and inputs share: a face in the theme's look that answers the pointer.</summary>
public abstract class Control : Component, IPointerDown, IPointerUp, IPointerClick
{
    private const double PressTime = 0.08, ReleaseTime = 0.2;

    private string look = "";
    private double pressedAt = double.NegativeInfinity, releasedAt = double.NegativeInfinity;
    private Face shown;

    /// <summary>Plays the sound that a look names. The game sets it, so that its own switches count.</summary>
    public static Action<string>? PlaySound { get; set; }

    /// <summary>The look in the theme that gives panel, state pictures, text, movement and sound.</summary>
    public string Look
    {
        get => look;
        set
        {
            if (look == value)
                return;
            look = value;
            var theme = Assets.Theme.Look(value);
            (Image.Sprite, Image.Zoom) = (Picture(theme.Sprite), theme.Zoom);
            if (Node.Get<Label>() is { } label)
                (label.Look, label.Inset) = (value, Margin(theme));
            if (Node.Get<ControlIcon>() is { } icon)
                icon.Inset = Margin(theme);
        }
    }

    /// <summary>A picture on the face.</summary>
    public Sprite? Sprite
    {
        get => Node.Get<ControlIcon>()?.Sprite;
        set
        {
            if (value is null && Node.Get<ControlIcon>() is null)
                return;
            var icon = Node.Get<ControlIcon>() ?? Node.Add<ControlIcon>();
            (icon.Sprite, icon.Inset) = (value, Margin(Theme));
        }
    }

    /// <summary>Off shows the disabled look and swallows taps; <see cref="Component.Enabled"/> off lets them through.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Interactable, and no group around it says otherwise.</summary>
    public bool IsUsable
    {
        get
        {
            for (var node = Interactable && IsActive ? Node : null; node is not null; node = node.Parent)
                foreach (var component in node.Components)
                    if (component is Group { Enabled: true, Interactable: false })
                        return false;
            return Interactable && IsActive;
        }
    }

    /// <summary>Draws the face. Its <see cref="Image.Override"/> wins over the state's picture.</summary>
    public Image Image => Node.Get<Image>() ?? Node.Add<Image>();

    public Sprite? HoverSprite => Picture(Theme.Hover);
    public Sprite? PressedSprite => Picture(Theme.Pressed);
    public Sprite? DisabledSprite => Picture(Theme.Disabled);

    /// <summary>Tints the face.</summary>
    public Color NormalColor { get; set; } = Color.White;

    /// <summary>Tints the face of a control that is not interactable where the look has no picture for that.</summary>
    public Color DisabledColor { get; set; } = Color.Parse("#A49DBE");

    /// <summary>The pointer holds it down.</summary>
    public bool IsPressed { get; private set; }

    /// <summary>As if it had been tapped.</summary>
    public void Tap()
    {
        pressedAt = Clock.Real;
        var middle = ((UiNode)Node).WorldRect.Center;
        OnPointerClick(new() { Position = middle, PressPosition = middle, Hit = Node });
    }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (!IsUsable)
            return;
        IsPressed = true;
        pressedAt = Clock.Real;
    }

    public virtual void OnPointerUp(PointerEvent pointer) => Release();

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!IsUsable)
            return;
        if (Theme.Sound is { } sound)
            PlaySound?.Invoke(sound);
        OnClick(pointer);
    }

    internal bool IsHovered { get; set; }

    /// <summary>How far it is pressed in, 0 to 1; a little less than 0 while it springs back.</summary>
    internal float Depth { get; private set; }

    /// <summary>Shrinks the control around its middle as far as it is pressed.</summary>
    internal Matrix4x4 Squeezed(Rect box) => Matrix4x4.CreateScale(1 - Theme.Squeeze * Depth, new Vector3(box.Center, 0));

    /// <summary>Takes what stands on the face down with it.</summary>
    internal Matrix4x4 Sunk => Matrix4x4.CreateTranslation(0, -Theme.Sink * MathF.Max(0, Depth), 0);

    /// <summary>Gives the face the picture of its state, right before it is drawn.</summary>
    internal void Prepare()
    {
        // Even the shortest tap is seen.
        var upAt = Math.Max(releasedAt, pressedAt + PressTime);
        var isDown = (IsPressed && IsHovered) || Clock.Real < upAt;
        Depth = isDown ? MathF.Min(1, (float)((Clock.Real - pressedAt) / PressTime))
            : Clock.Real - upAt is var since && since < ReleaseTime ? 1 - Ease.OutBack((float)(since / ReleaseTime)) : 0;
        var now = !Interactable ? Face.Disabled : isDown ? Face.Pressed : IsChosen ? Face.Chosen : IsHovered && IsUsable ? Face.Hover : Face.Normal;
        if (now == shown)
            return;
        shown = now;
        var (theme, image) = (Theme, Image);
        image.State = Picture(now switch
        {
            Face.Disabled => theme.Disabled,
            Face.Pressed => theme.Pressed ?? (IsChosen ? theme.Chosen : null),
            Face.Chosen => theme.Chosen,
            Face.Hover => theme.Hover,
            _ => null,
        });
        image.Tint = now == Face.Disabled && theme.Disabled is null ? DisabledColor : NormalColor;
        if (Node.Get<ControlIcon>() is { } icon)
            icon.Tint = image.Tint;
        if (Node.Get<Label>() is { } label)
            label.StateColour = now == Face.Disabled ? theme.Off : IsChosen && theme.Chosen is not null ? theme.On : null;
    }

    /// <summary>A toggle that is on.</summary>
    private protected virtual bool IsChosen => false;

    private protected Look Theme => Assets.Theme.Look(look.Length > 0 ? look : Image.Look);

    private protected abstract void OnClick(PointerEvent pointer);

    protected override void OnDeactivated() => Release();

    private void Release()
    {
        if (IsPressed)
            releasedAt = Clock.Real;
        IsPressed = false;
    }

    private static Sprite? Picture(string? name) => name is null ? null : Assets.Art.Sprite(name);

    private static Vector4 Margin(Look theme) => new(theme.Pad);

    private enum Face { Normal, Hover, Pressed, Chosen, Disabled }
}
