namespace Shared;

public static class BattleAttributeRules
{
    const int ServerKeys = 3000, ServerKeysOfLongs = 4000;

    /// <summary>Maps the key of each modifier to the key of the attribute that it changes. Several modifiers can change the same attribute.</summary>
    internal static readonly Dictionary<int, int> Attributes = new()
    {
        [1] = ATTR_ATTACK, [2] = ATTR_DEFENSE, [3] = ATTR_HPMAX, [4] = ATTR_HIT, [5] = ATTR_DODGE, [6] = ATTR_CRITICAL, [7] = ATTR_DECRITICAL, [8] = ATTR_SPEED,
        [9] = ATTR_DAMAGE_ADD, [10] = ATTR_DAMAGE_REDUCE, [11] = ATTR_TREAT_RECOVERY, [17] = ATTR_CRITICAL_DAMAGE,
        [101] = ATTR_ATTACK, [102] = ATTR_DEFENSE, [103] = ATTR_HPMAX,
    };

    /// <summary>Returns the key that the server uses for an attribute in its list of effects.</summary>
    public static uint getWireKeyByAttrKey(int attrkey) =>
        (uint)(Attributes.First(pair => pair.Value == attrkey).Key + (attrkey == ATTR_HPMAX ? ServerKeysOfLongs : ServerKeys));
}
