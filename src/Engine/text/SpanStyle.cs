/*
 * Carries one span of marked-up text through the layout library and back: TextRenderer.ToRun
 * builds it, the renderer's FaceMapper takes Face from it, and ToRow casts the style of a laid out
 * run back to it to read the size, icon, colour and link.
 */
using SkiaSharp;
using Topten.RichTextKit;

namespace Quorvex;

/// <summary>A stretch of text as the layout library wants to see it.</summary>
internal sealed class SpanStyle(TextSpan span, SKTypeface face, float fontSize, float spacing, float size, DrawnSprite? icon) : IStyle
{
    public TextSpan Span => span;
    public SKTypeface Face => face;
    /// <summary>
    /// Equals FontSize for letters. An icon is laid out as a letter of size 0.01, so its real size
    /// has to travel here.
    /// </summary>
    public float Size => size;
    public DrawnSprite? Icon => icon;

    public string FontFamily => face.FamilyName;
    public float FontSize => fontSize;
    public float LetterSpacing => spacing;
    public int FontWeight => 400;
    public SKFontStyleWidth FontWidth => SKFontStyleWidth.Normal;
    public bool FontItalic => false;
    public UnderlineStyle Underline => UnderlineStyle.None;
    public StrikeThroughStyle StrikeThrough => StrikeThroughStyle.None;
    public float LineHeight => 1;
    public SKColor TextColor => SKColors.White;
    public SKColor BackgroundColor => SKColor.Empty;
    public SKColor HaloColor => SKColor.Empty;
    public float HaloWidth => 0;
    public float HaloBlur => 0;
    public FontVariant FontVariant => FontVariant.Normal;
    public TextDirection TextDirection => TextDirection.Auto;
    public char ReplacementCharacter => '\0';
}
