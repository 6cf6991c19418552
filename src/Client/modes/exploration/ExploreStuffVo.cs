namespace Client;

/// <summary>An item that the team has found in a level. It helps the team until the level ends.</summary>
public sealed class ExploreStuffVo
{
    /// <summary>The index of the item among those that the team has found.</summary>
    public byte p_id { get; }
    /// <summary>The ID of the item in both item_proto and explore_stuff_proto. 0 if there is none.</summary>
    public int p_stuff_id { get; private set; }
    public short p_points { get; private set; }
    public byte p_level { get; private set; }

    public ExploreStuffVo(explore_stuff stuff)
    {
        p_id = stuff.id;
        UpdateExploreStuff(stuff);
    }

    /// <summary>Creates an item that is offered to the team. The team does not have it yet.</summary>
    public ExploreStuffVo(int stuffId) => p_stuff_id = stuffId;

    explore_stuff_protoItem? Row => explore_stuff_proto.Instance.FindById(p_stuff_id);

    public void UpdateExploreStuff(explore_stuff stuff)
    {
        p_stuff_id = stuff.stuff_id;
        p_points = stuff.points;
        p_level = stuff.level;
    }

    public bool GetIsHadStuff() => p_stuff_id != 0;
    [ForScripts] public bool GetIsCanStuffUpdate() => GetIsHadStuff() && p_level < Row?.maxlevel;
    [ForScripts] public bool GetIsStuffHadLevelUp() => GetIsHadStuff() && p_level != 0;

    public string GetStuffName() => Text(item_proto.Instance.FindById(p_stuff_id)?.name);
    public string GetStuffDes() => Text(Row?.beforelevel_des);
    [ForScripts] public string GetStuffLevelUpDes() => Text(p_level != 0 ? Row?.beforelevel_des : Row?.afterlevel_des);
    public string GetSpriteName() => Row?.icon ?? "";
    /// <summary>The sprite of the tile behind the icon. The tile's colour shows the item's quality.</summary>
    public string GetTileSprite() => ItemDefine.getQualityKuang(item_proto.Instance.FindById(p_stuff_id)?.starlevel ?? 0);

    string Text(string? key) => GetIsHadStuff() && key is not null ? Texts.Text(key) : "";
}
