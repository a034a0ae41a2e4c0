namespace Quorvex.Game;

/// <summary>A set of emotes. Their places in it are what players send.</summary>
public sealed class QXEmojiCollection : DataAsset
{
    public QXEmojiAsset[] Assets = [];

    public QXEmojiAsset? this[int index] => index < Assets.Length ? Assets[index] : null;
}

/// <summary>A face or a text, with a sound perhaps.</summary>
public sealed class QXEmojiAsset
{
    public Sprite? Picture;
    public int TextID;
    public Sound? AniAudio;
}
