namespace Client;

/// <summary>A find: an item that helps the team until the level ends.</summary>
public sealed class ExploreStuffVo
{
    /// <summary>The index among the team's finds.</summary>
    public byte p_id { get; }
    /// <summary>The ID of the item, which has a row in explore_stuff_proto as well. 0 if there is none.</summary>
    public int p_stuff_id { get; private set; }
    public short p_points { get; private set; }
    public byte p_level { get; private set; }

    public ExploreStuffVo(explore_stuff stuff)
    {
        p_id = stuff.id;
        UpdateExploreStuff(stuff);
    }

    /// <summary>A find on offer, which the team does not have yet.</summary>
    public ExploreStuffVo(int stuffId) => p_stuff_id = stuffId;

    explore_stuff_protoItem? Row => explore_stuff_proto.Instance.FindById(p_stuff_id);

    public void UpdateExploreStuff(explore_stuff stuff) => (p_stuff_id, p_points, p_level) = (stuff.stuff_id, stuff.points, stuff.level);

    public bool GetIsHadStuff() => p_stuff_id != 0;
    [ForScripts] public bool GetIsCanStuffUpdate() => GetIsHadStuff() && p_level < Row?.maxlevel;
    [ForScripts] public bool GetIsStuffHadLevelUp() => GetIsHadStuff() && p_level != 0;

    public string GetStuffName() => Text(item_proto.Instance.FindById(p_stuff_id)?.name);
    public string GetStuffDes() => Text(Row?.beforelevel_des);
    [ForScripts] public string GetStuffLevelUpDes() => Text(p_level != 0 ? Row?.beforelevel_des : Row?.afterlevel_des);
    public string GetSpriteName() => Row?.icon ?? "";
    /// <summary>The tile behind the icon, whose colour shows the find's quality.</summary>
    public string GetTile() => ItemDefine.getQualityKuang(item_proto.Instance.FindById(p_stuff_id)?.starlevel ?? 0);

    string Text(string? key) => GetIsHadStuff() && key is not null ? Texts.Text(key) : "";
}
