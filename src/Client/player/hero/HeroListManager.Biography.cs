namespace Client;

/// <summary>The pages of a hero's biography that the player has unlocked.</summary>
public sealed class biographyData(int heroid, byte[] list)
{
    public int p_heroid = heroid;
    public List<byte> p_list = [.. list];
}

public sealed partial class HeroListManager
{
    readonly List<biographyData> m_biography = [];

    public void recv_biography_init_s2c(biography_init_s2c msg)
    {
        m_biography.Clear();
        m_biography.AddRange(msg.list.Select(story => new biographyData(story.hero_protoid, story.unlock_indexs)));
    }

    public void recv_biography_unlock_s2c(biography_unlock_s2c msg)
    {
        if (m_biography.Find(story => story.p_heroid == msg.hero_protoid) is { } known) known.p_list.Add(msg.index);
        else m_biography.Add(new biographyData(msg.hero_protoid, [msg.index]));
    }

    public bool BiographyIsUnClock(int heroid, int index)
    {
        var page = checked((byte)index);
        return m_biography.Exists(story => story.p_heroid == heroid && story.p_list.Contains(page));
    }

    /// <summary>Describes the condition that unlocks a page. The value is a number, an item or a hero, depending on the type.</summary>
    public string getBiographyText(int type, int value) => type switch
    {
        1 or 4 => ConditionText(type, value),
        2 => ConditionText(type, Text(item_proto.Instance.FindById(value)?.name)),
        3 => ConditionText(type, Text(servant_hero_proto.Instance.FindById(value)?.namekey)),
        _ => "",
    };

    static string ConditionText(int type, object value) => Text($"HEROBIOGRAPHYTYPE_{type}", value);
}
