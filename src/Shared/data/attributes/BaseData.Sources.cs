namespace Shared;

// Creates and updates the attributes from messages and table rows.
public sealed partial class BaseData
{
    const int PowerPercent = 101, DefencePercent = 102, HpMaxPercent = 103;

    public BaseData() { }

    /// <summary>Returns a hero with the values of the hero's table row. The player does not need to own the hero.</summary>
    public static BaseData OfHero(int protoId, int level = 1) => new(protoId, CreatureDefine.TYPE_PLAYER, level);

    /// <param name="type">Unused, but scripts pass it.</param>
    public BaseData(int protoId, int type, int level)
    {
        init(AttrKeyDefine.ATTR_PROTOID, protoId);
        init(AttrKeyDefine.ATTR_LEVEL, level);
        InitEntiyByProto(protoId);
    }

    public BaseData(dummy_hero_protoItem row)
    {
        init(AttrKeyDefine.ATTR_PROTOID, row.protoId);
        init(AttrKeyDefine.ATTR_LEVEL, row.level);
        init(AttrKeyDefine.ATTR_GRADE, row.grade);
        init(AttrKeyDefine.ATTR_WEAK_TIMES, row.weaktimes);
        init(AttrKeyDefine.ATTR_BREAK_TIMES, row.breaktimes);
        InitEntiyByProto(row.protoId);
    }

    public BaseData(display_hero hero, kvobject[]? attrs)
    {
        init(AttrKeyDefine.ATTR_ID, hero.heroid);
        init(AttrKeyDefine.ATTR_LEVEL, hero.level);
        init(AttrKeyDefine.ATTR_PROTOID, hero.protoid);
        init(AttrKeyDefine.ATTR_TYPE, CreatureDefine.TYPE_PLAYER);
        init(AttrKeyDefine.ATTR_BREAK_TIMES, hero.break_times);
        InitAll(attrs);
        _initonlyProto(hero.protoid);
    }

    public BaseData(display_role role)
    {
        init(AttrKeyDefine.ATTR_ID, role.roleid);
        init(AttrKeyDefine.ATTR_LEVEL, role.rolelevel);
        init(AttrKeyDefine.ATTR_NAME, role.rolename);
        init(AttrKeyDefine.ATTR_ICON, role.icon);
        init(AttrKeyDefine.ATTR_ICON_FRAME, role.frame);
        init(AttrKeyDefine.ATTR_TITLE, role.title);
    }

    /// <summary>Creates the data of an object from its ID and attributes. For a hero, also adds the speed from the hero's table row.</summary>
    public BaseData(kvobject[]? attrs, long id)
    {
        init(AttrKeyDefine.ATTR_ID, id);
        InitAll(attrs);
        _initonlyProto(getValueInt32(AttrKeyDefine.ATTR_PROTOID));
    }

    /// <summary>Creates the data of a hero. Unlike in the constructor above, the attributes do not have to include the type.</summary>
    public BaseData(long heroid, kvobject[]? attrs)
    {
        init(AttrKeyDefine.ATTR_ID, heroid);
        init(AttrKeyDefine.ATTR_TYPE, CreatureDefine.TYPE_PLAYER);
        InitAll(attrs);
        _initonlyProto(getValueInt32(AttrKeyDefine.ATTR_PROTOID));
    }

    public void UpdateDisplayHero(display_hero hero, kvobject[]? attrs)
    {
        update(AttrKeyDefine.ATTR_LEVEL, hero.level, noArgs);
        update(AttrKeyDefine.ATTR_PROTOID, hero.protoid, noArgs);
        update(AttrKeyDefine.ATTR_BREAK_TIMES, hero.break_times, noArgs);
        foreach (var attr in attrs ?? []) update((int)attr.key, attr.value, noArgs);
    }

    /// <summary>
    /// Adds a value to an attribute. If the effect is PowerPercent, DefencePercent or HpMaxPercent, the value is in thousandths of the attribute.
    /// </summary>
    internal void setAttrValue(int effect, int value, int attrKey)
    {
        var cur = getValueInt32(attrKey);
        init(attrKey, effect is PowerPercent or DefencePercent or HpMaxPercent ? (value / 1000f + 1) * cur : cur + value);
    }

    void InitAll(kvobject[]? attrs)
    {
        foreach (var attr in attrs ?? []) init((int)attr.key, attr.value);
    }

    void InitEntiyByProto(int protoId)
    {
        init(AttrKeyDefine.ATTR_TYPE, CreatureDefine.TYPE_PLAYER);
        if (servant_hero_proto.Instance.FindById(protoId) is not { } row)
        {
            LoggerHelper.Error($"servant_hero_proto has no hero {protoId}");
            return;
        }
        init(AttrKeyDefine.ATTR_CLOTH_DISPLAYID, row.resId);
        init(AttrKeyDefine.ATTR_DEFENSE, row.defense);
        init(AttrKeyDefine.ATTR_ATTACK, row.power);
        init(AttrKeyDefine.ATTR_HIT, row.hit);
        init(AttrKeyDefine.ATTR_DODGE, row.dodge);
        init(AttrKeyDefine.ATTR_CRITICAL, row.critica);
        init(AttrKeyDefine.ATTR_DECRITICAL, row.decritica);
        init(AttrKeyDefine.ATTR_HP, row.hp);
        init(AttrKeyDefine.ATTR_HPMAX, row.hp);
        _initonlyProto(protoId);
    }

    /// <summary>Sets a hero's speed from its table row, because the servers never send the speed.</summary>
    void _initonlyProto(int protoId)
    {
        if (getValueInt32(AttrKeyDefine.ATTR_TYPE) != CreatureDefine.TYPE_PLAYER) return;
        if (servant_hero_proto.Instance.FindById(protoId) is { } row) init(AttrKeyDefine.ATTR_SPEED, row.speed);
    }
}
