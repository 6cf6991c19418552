namespace Client;

// Loads a skill's visual effects when the cast starts. If they were loaded on impact, they would appear after the damage number.
public abstract partial class BaseCaster
{
    void ReadyShow()
    {
        Dictionary<int, int> needed = [];
        var skill = m_skill!.p_skillProto;
        skill.m_sing_fx.ForEach(effect => Need(effect, 1));
        foreach (var frame in skill.m_frames)
        {
            var reached = m_skillIntervalResult.Count(result => result.getIsNeedShowAction(frame));
            frame.m_frame_fx.ForEach(effect => Need(effect, 1));
            Need(int.Parse(frame.m_hit_fx, CultureInfo.InvariantCulture), reached);
            Need(vitro_display_proto.Instance.FindById(frame.m_vitro_id)?.effect_id ?? 0, reached);
        }
        foreach (var (effect, count) in needed) EffectManager.Instance.FillPool(effect, count);

        void Need(int effect, int count) => needed[effect] = needed.GetValueOrDefault(effect) + count;
    }
}
