namespace Shared;

/// <summary>Creates members of a team in the server's format.</summary>
public static class BattleMember
{
    /// <summary>
    /// The attributes that buffs and passive skills can change. The server sends their values twice: in the list of attributes, and in the list of
    /// effects from which the battle recalculates them.
    /// </summary>
    static readonly int[] changingAttributes =
        [ATTR_ATTACK, ATTR_DEFENSE, ATTR_HPMAX, ATTR_HIT, ATTR_DODGE, ATTR_CRITICAL, ATTR_DECRITICAL, ATTR_SPEED, ATTR_DAMAGE_ADD, ATTR_DAMAGE_REDUCE, ATTR_TREAT_RECOVERY, ATTR_CRITICAL_DAMAGE];

    /// <summary>Attributes that every fighter has from the start, since the battle can only change attributes that exist.</summary>
    static readonly int[] needed = [ATTR_STATE, ATTR_HERO_TYPE, ATTR_TYPE, ATTR_LEVEL, ATTR_CLOTH_DISPLAYID, ATTR_PROTOID, ATTR_HP, ATTR_FIGHTFORCE, .. changingAttributes];

    /// <param name="id">An ID that is unique in the battle. Fighters need high IDs, since the figures that accompany fighters get the IDs 2, 3, 4 and so on.</param>
    /// <param name="position">The position in the team, counted from 1.</param>
    /// <param name="attributes">The values by <see cref="AttrKeyDefine"/>. Missing attributes are 0.</param>
    public static hero_bdata Of(long id, int position, int[] skills, IReadOnlyDictionary<int, long> attributes)
    {
        kvobject[] all = [.. needed.Union(attributes.Keys).Select(key => kvobject.Of((uint)key, attributes.GetValueOrDefault(key)))];
        kvobject[] effects = [.. changingAttributes.Select(key => kvobject.Of(BattleAttributeRules.getWireKeyByAttrKey(key), attributes.GetValueOrDefault(key)))];
        return new hero_bdata(new battle_o(id, all, effects), skills, [], (byte)position, 0);
    }

    /// <summary>Creates a monster from its row of creature_proto.</summary>
    /// <param name="health">The initial health, in thousandths of the maximum.</param>
    public static hero_bdata Of(creature_protoItem row, long id, int position, int health = 1000) => Of(id, position, [.. row.skills, .. row.passiveskills], new Dictionary<int, long>
    {
        [ATTR_STATE] = 1, [ATTR_TYPE] = row.type, [ATTR_LEVEL] = row.level, [ATTR_PROTOID] = row.Number, [ATTR_CLOTH_DISPLAYID] = row.modelid,
        [ATTR_ATTACK] = row.power, [ATTR_DEFENSE] = row.defence, [ATTR_HP] = (long)row.hpmax * health / 1000, [ATTR_HPMAX] = (long)row.hpmax * health / 1000,
        [ATTR_HIT] = row.hit, [ATTR_DODGE] = row.dodge, [ATTR_CRITICAL] = row.critical, [ATTR_DECRITICAL] = row.decritical, [ATTR_SPEED] = row.speed,
    });
}
