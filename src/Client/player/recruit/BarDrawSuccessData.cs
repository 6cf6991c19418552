using static Shared.BarDefine;

namespace Client;

/// <summary>The heroes from one recruitment, either one or ten.</summary>
public sealed class BarDrawSuccessData(bar_draw_success_s2c msg)
{
    public byte p_times_type { get; } = msg.times_type;
    public List<int> p_hero_protoids { get; } = [.. msg.hero_protoids];
    public List<int> p_new_hero_protoids { get; } = [.. msg.new_hero_protoids];
    public int p_add_bar_score { get; } = msg.add_bar_score;

    public bool GetIsSingleDraw() => p_times_type == (byte)BarDrawTimesType.ONE;

    public int GetSingleHeroProtoId() => p_hero_protoids[0];

    public bool GetIsNewProto(int protoId) => p_new_hero_protoids.Contains(protoId);

    [ForScripts] public byte GetDrawTimes() => p_times_type;

    public int GetMaxStar() => p_hero_protoids.Select(static hero => servant_hero_proto.Instance.FindById(hero)?.star ?? 0).DefaultIfEmpty().Max();
}
