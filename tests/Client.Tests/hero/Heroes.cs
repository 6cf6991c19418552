using static Shared.AttrKeyDefine;

namespace Client.Tests.Heroes;

/// <summary>Sample heroes, in the format that the server sends.</summary>
static class Heroes
{
    public static ho Of(long id, int proto, int level = 1, int breaks = 0, int awakenings = 0, long hp = 10, long hpMax = 10, params (int Key, object Value)[] more) => new(id,
    [
        Attr(ATTR_TYPE, (byte)11), Attr(ATTR_PROTOID, proto), Attr(ATTR_LEVEL, (short)level), Attr(ATTR_FIGHTFORCE, 500L + id), Attr(ATTR_JOIN_TIME, (int)id),
        Attr(ATTR_BREAK_TIMES, (byte)breaks), Attr(ATTR_WEAK_TIMES, (byte)awakenings), Attr(ATTR_HP, hp), Attr(ATTR_HPMAX, hpMax), Attr(ATTR_SELF_EXP, 0),
        Attr(ATTR_IS_NEW, (byte)0), Attr(ATTR_IS_LOCKED, (byte)0), Attr(ATTR_ATTACK, 120), Attr(ATTR_DEFENSE, 80), Attr(ATTR_CLOTH_DISPLAYID, proto),
        .. more.Select(pair => Attr(pair.Key, pair.Value)),
    ], []);

    public static List<BaseData> SetOwned(params ho[] heroes)
    {
        HeroListManager.Instance.recv_hero_init_s2c(new hero_init_s2c(heroes));
        return HeroListManager.Instance.getAllHeroData();
    }

    public static void Change(long id, int key, object value) =>
        HeroListManager.Instance.recv_hero_update_statu_s2c(new hero_update_statu_s2c(id, [Attr(key, value)], []));

    static kvobject Attr(int key, object value) => new() { key = (uint)key, value = value };
}
