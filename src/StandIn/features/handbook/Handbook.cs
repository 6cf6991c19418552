using ItemType = Shared.ItemDefine.ItemType;

namespace StandIn;

/// <summary>Every kind of hero and robot that a role has ever had.</summary>
public sealed class Handbook
{
    public SortedSet<int> Heroes = [];
    public SortedSet<int> Robots = [];
}

/// <summary>Updates the handbook at login and sends it to the client.</summary>
public sealed class HandbookProgress : IFeature
{
    /// <summary>Runs after the features for heroes and items, since the handbook lists both.</summary>
    public int Order => 30;

    public void OnLogin(Role role)
    {
        var known = role.Handbook;
        known.Heroes.UnionWith(role.Company.Heroes.Select(static hero => hero.Proto));
        known.Robots.UnionWith(role.Bag.Items.Select(static item => item.Proto).Where(proto => role.TypeOf(proto) == ItemType.EQUIP));
        role.Send(new collection_init_s2c([.. known.Heroes], [.. known.Robots]));
    }
}
