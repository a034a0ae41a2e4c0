namespace Quorvex.Game;

/// <summary>One channel of music, and as many effects as are started.</summary>
public sealed class KSAudioManager : Component
{
    public const float FADE_TIME = 1, DEFAULT_BGM_VOLUME = 0.5f;
    public const int INFINITE_LOOP = -1;

    /// <summary>An effect started again sooner is left out: many units are hit in one moment.</summary>
    private const float LeastDistance = 0.2f;

    private Node? m_BGMObject, m_SEObject;
    private MusicChannel? m_Music;
    private List<KSSERecord>? m_TrackingSEList;
    private float m_BGMVolume, m_SEVolume;
    private bool m_IsBGMMute, m_IsSEMute;

    public static KSAudioManager? Instance { get => field.Live(); private set; }

    /// <summary>The player wants no music: it stays as it is.</summary>
    public bool skipPlayBGM { get; set; }

    /// <summary>The player wants no effects.</summary>
    public bool skipPlaySound { get; set; }

    public float BGMVolume
    {
        get => m_BGMVolume;
        set
        {
            m_BGMVolume = Math.Clamp(value, 0, 1);
            m_Music?.Volume = m_BGMVolume;
        }
    }

    public float SEVolume
    {
        get => m_SEVolume;
        set
        {
            m_SEVolume = Math.Clamp(value, 0, 1);
            foreach (var record in m_TrackingSEList ?? [])
                record.m_AudioSource.Volume = m_SEVolume;
        }
    }

    public bool IsBGMMute
    {
        get => m_IsBGMMute;
        set
        {
            m_IsBGMMute = value;
            m_Music?.Mute = value;
        }
    }

    public bool IsSEMute
    {
        get => m_IsSEMute;
        set
        {
            m_IsSEMute = value;
            foreach (var record in m_TrackingSEList ?? [])
                record.m_AudioSource.Mute = value;
        }
    }

    /// <summary>Fades to another piece, which loops, or to silence.</summary>
    public void PlayBGM(Sound? clip)
    {
        if (!skipPlayBGM)
            m_Music?.Play(clip);
    }

    public void StopBGM() => PlayBGM(null);

    /// <param name="clip">What to play.</param>
    /// <param name="iPlayCount">How often, or <see cref="INFINITE_LOOP"/>.</param>
    /// <param name="pan">From -1 (left) to 1.</param>
    /// <returns>Null when nothing was started.</returns>
    public KSSERecord? PlaySound(Sound? clip, int iPlayCount = 1, float pan = 0)
    {
        if (skipPlaySound || clip is null || m_TrackingSEList is null ||
            m_TrackingSEList.Exists(other => other.m_AudioSource.Clip == clip && other.m_AccTime < LeastDistance))
            return null;
        var source = m_SEObject!.Add<SoundSource>();
        (source.Clip, source.Volume, source.Pan, source.Mute, source.Loop) = (clip, m_SEVolume, pan, m_IsSEMute, iPlayCount == INFINITE_LOOP);
        source.Play();
        if (clip.IsSolo)
            m_Music?.StepBack();
        var record = new KSSERecord { m_GroupName = clip.Name, m_PlayCount = iPlayCount, m_AudioSource = source };
        m_TrackingSEList.Add(record);
        return record;
    }

    public void StopSound(KSSERecord? record)
    {
        if (record is not null && m_TrackingSEList?.Remove(record) == true)
            record.m_AudioSource.Remove();
    }

    /// <summary>Stops the last started effect with this text in its clip's name, and no other.</summary>
    public void StopSound(string iGroupName) =>
        StopSound(m_TrackingSEList?.FindLast(record => record.m_GroupName.Contains(iGroupName, StringComparison.Ordinal)));

    public void StopAllSound()
    {
        while (m_TrackingSEList is { Count: > 0 })
            StopSound(m_TrackingSEList[^1]);
    }

    protected override void OnCreate()
    {
        if (Instance is not null)
            return;
        Instance = this;
        m_BGMObject = Channel("BGM");
        m_Music = m_BGMObject.Add<MusicChannel>();
        m_SEObject = Channel("SE");
        m_TrackingSEList = [];
        (BGMVolume, SEVolume) = (DEFAULT_BGM_VOLUME, 1);
        Control.PlaySound = static name => Instance?.PlaySound(Assets.Find("sounds")?.Load<Sound>(name));
    }

    protected override void OnFrame()
    {
        for (var i = (m_TrackingSEList?.Count ?? 0) - 1; i >= 0; i--)
        {
            var record = m_TrackingSEList![i];
            record.m_AccTime += (float)Clock.Delta;
            if (record.m_PlayCount == INFINITE_LOOP || record.m_AudioSource.IsPlaying)
                continue;
            if (record.m_PlayCount-- > 1)
                record.m_AudioSource.Play();
            else
                StopSound(record);
        }
    }

    private Node Channel(string name)
    {
        var channel = new Node(name);
        channel.SetParent(Node);
        return channel;
    }
}
