namespace Client;

/// <summary>A hero in the handbook.</summary>
public readonly record struct GuideHeroVo(int p_protoid, HeroGetType p_type);

public readonly record struct GuideRobotVo(int p_protoid, bool p_isaward);

/// <summary>The handbook: all types of heroes and robots that the player has ever had.</summary>
public sealed partial class GuideListManager : BaseManager<GuideListManager>
{
    List<int> m_heroprotoids = [];
    List<int> m_robotprotoids = [];

    public GuideListManager() => regist<GuideListWnd>(WndNameDefine.GUIDE_LIST_WND);

    static GuideListWnd? Window => PopWindowManager.Instance.getWndByname(WndNameDefine.GUIDE_LIST_WND) as GuideListWnd;

    public void recv_collection_init_s2c(collection_init_s2c msg) => (m_heroprotoids, m_robotprotoids) = ([.. msg.hero_protoids], [.. msg.robot_protoids]);

    public void recv_collection_hero_add_s2c(collection_hero_add_s2c msg)
    {
        m_heroprotoids.AddRange(msg.add_hero_protoids);
        Window?.UpdateHeroGrid();
    }

    public void recv_collection_robot_add_s2c(collection_robot_add_s2c msg)
    {
        m_robotprotoids.AddRange(msg.add_robot_protoids);
        Window?.UpdateRobotGrid();
    }

    /// <summary>Whether the player has never had a hero of this type.</summary>
    public bool is_havenewPorto(int protoid) => !m_heroprotoids.Contains(protoid);

    /// <param name="rate">The proportion of released heroes that the player has ever had, from 0 to 1.</param>
    public List<GuideHeroVo> getAllheroData(out float rate)
    {
        List<GuideHeroVo> heroes = [.. servant_hero_proto.Instance._table.Select(row => new GuideHeroVo(row.Number, TypeOf(row)))];
        var open = heroes.Count(hero => hero.p_type != HeroGetType.NotOpen);
        rate = open == 0 ? 0 : heroes.Count(hero => hero.p_type == HeroGetType.Awarded) / (float)open;
        return heroes;
    }

    public List<GuideRobotVo> getAllrobotData(out float rate)
    {
        List<GuideRobotVo> robots = [.. robot_proto.Instance._table.Select(row => new GuideRobotVo(row.Number, m_robotprotoids.Contains(row.Number)))];
        rate = robots.Count == 0 ? 0 : m_robotprotoids.Count / (float)robots.Count;
        return robots;
    }

    HeroGetType TypeOf(servant_hero_protoItem row) =>
        row.Isopen == 0 ? HeroGetType.NotOpen : m_heroprotoids.Contains(row.Number) ? HeroGetType.Awarded : HeroGetType.NotAwarded;
}
