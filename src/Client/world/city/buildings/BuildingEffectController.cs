namespace Client;

/// <summary>Plays random effects at a building, with random pauses.</summary>
public sealed class BuildingEffectController : WoxComponent
{
    List<int> m_effectids = [], m_intertimes = [];
    BaseEffect? m_randomEffect;
    bool m_isplaying;
    float m_playtime, m_playtotaltime;

    /// <summary>Whether the building can show random effects at the moment.</summary>
    public Func<bool>? IsAllowed { get; set; }

    /// <param name="intertimes">The possible pauses between two effects, in milliseconds.</param>
    public void SetEffectPlayData(List<int> effectIds, List<int> intertimes) => (m_effectids, m_intertimes) = (effectIds, intertimes);

    public void StartPlay()
    {
        if (m_isplaying) return;
        m_isplaying = true;
        AddEffect(true);
    }

    /// <summary>Starts no further effects. The current effect plays to its end.</summary>
    [ForScripts] public void StopPlay() => m_isplaying = false;

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_playtime += World.Clock.Delta;
        if (m_playtime >= m_playtotaltime) AddEffect(false);
    }

    protected override void onDestroyed() => BaseEffect.End(ref m_randomEffect);

    void AddEffect(bool isfirst)
    {
        BaseEffect.End(ref m_randomEffect);
        (m_playtime, m_playtotaltime) = (0, RandomOf(m_intertimes) / (float)Units.MillisecondsPerSecond);
        if (isfirst || IsAllowed?.Invoke() == false) return;
        m_randomEffect = EffectManager.Instance.createEffectByNode(RandomOf(m_effectids), Node, Vector3.Zero, false, 0.5f);
        m_randomEffect?.play(null, 1, 1, false);
    }

    static int RandomOf(List<int> list) => list[GameUtils.getRandom(list.Count - 1)];
}
