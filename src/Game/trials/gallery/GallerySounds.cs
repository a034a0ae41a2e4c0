/*
 * Makes a button for each asset of the sounds bundle at the start, sorted by ordinal name, and
 * loads a sound only on its click. Without the bundle no buttons appear.
 */
namespace Quorvex.Game;

/// <summary>A button for every sound that there is.</summary>
public sealed class GallerySounds : Component
{
    [Slot] private Button m_SoundPrefab;

    protected override void OnStart()
    {
        if (AssetBundleLoader.LoadAssetBundle("sounds")?.Instance is not { } sounds)
            return;
        foreach (var name in sounds.AssetNames.Order(StringComparer.Ordinal))
        {
            var button = m_SoundPrefab.Instantiate(Node);
            button.Node.Get<Label>()!.Text = name;
            button.Click.Add(() => Play(name));
        }
    }

    private static void Play(string name)
    {
        if (KSAudioManager.Instance is not { } audio || AssetBundleLoader.LoadAsset<Sound>("sounds", name) is not { } sound)
            return;
        // Length alone decides: a sound of exactly 20 still plays as an effect.
        if (sound.Length > 20) // music
            audio.PlayBGM(sound);
        else
            audio.PlaySound(sound);
    }
}
