namespace Quorvex.Game;

/// <summary>A button for every sound that there is.</summary>
public sealed class GallerySounds : Component
{
    [Slot] private Button m_SoundPrefab;

    protected override void OnStart()
    {
        foreach (var name in AssetBundleLoader.LoadAssetBundle("sounds")?.Instance?.AssetNames.Order(StringComparer.Ordinal) ?? Enumerable.Empty<string>())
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
        if (sound.Length > 20) // music
            audio.PlayBGM(sound);
        else
            audio.PlaySound(sound, 1);
    }
}
