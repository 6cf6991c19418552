using System.Numerics;

namespace Client;

/// <summary>Now and then something happens at a building: an effect of several, after a wait of several.</summary>
public sealed class BuildingEffectController : WoxComponent
{
    const float Thousand = 1000;

    List<int> m_effectids = [], m_intertimes = [];
    BaseEffect? m_randomEffect;
    bool m_isplaying;
    float m_playtime, m_playtotaltime;

    /// <param name="intertimes">In milliseconds.</param>
    public void SetEffectPlayData(List<int> effectIds, List<int> intertimes) => (m_effectids, m_intertimes) = (effectIds, intertimes);

    /// <summary>Begins with a wait.</summary>
    public void StartPlay()
    {
        if (m_isplaying || m_effectids.Count == 0 || m_intertimes.Count == 0) return;
        m_isplaying = true;
        AddEffect(isfirst: true);
    }

    /// <summary>What plays ends by itself.</summary>
    public void StopPlay() => m_isplaying = false;

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_playtime += World.Clock.Delta;
        if (m_playtime >= m_playtotaltime) AddEffect(isfirst: false);
    }

    protected override void onDestroyed()
    {
        EndEffect();
        base.onDestroyed();
    }

    void AddEffect(bool isfirst)
    {
        EndEffect();
        (m_playtime, m_playtotaltime) = (0, Any(m_intertimes) / Thousand);
        if (isfirst) return;
        m_randomEffect = EffectManager.Instance.createEffectByNode(Any(m_effectids), Node, Vector3.Zero);
        m_randomEffect?.play();
    }

    void EndEffect()
    {
        m_randomEffect?.endAndDispose(false);
        m_randomEffect = null;
    }

    static int Any(List<int> list) => list[GameUtils.getRandom(list.Count - 1)];
}
