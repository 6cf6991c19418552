namespace Client;

/// <summary>
/// The hero that the player chose at the start of the game. The choice is not stored, so it is derived from the player's heroes: of those who can be
/// chosen at the start, it is the one who joined first.
/// </summary>
public static class OwnHero
{
    /// <summary>Ottilie the lamplighter. She speaks if no hero of the team can.</summary>
    const int Ottilie = 50401;

    static IEnumerable<int> StarterHeroes => class_proto.Instance._table.Select(static row => row.model_id);

    /// <summary>
    /// The ID of the kind of hero that the player chose at the start. If the player has no heroes yet, the ID of the first kind that can be chosen.
    /// </summary>
    public static int Proto
    {
        get
        {
            int[] beginners = [.. StarterHeroes];
            return HeroListManager.Instance.getAllHeroData().Where(hero => beginners.Contains(ProtoOf(hero))).MinBy(static hero => hero.getValueInt64(ATTR_ID)) is { } own
                ? ProtoOf(own) : beginners[0];
        }
    }

    static string PreferenceKeyOf(string server) => $"ownhero_{server}";

    /// <summary>Saves the hero's proto ID on this device. The server list shows the hero before the player's heroes have been loaded.</summary>
    internal static void Save()
    {
        if (LoginManager.Instance.CurServerVo is { } server) Preferences.SetInt(PreferenceKeyOf(server.uniqueServerid), Proto);
    }

    /// <summary>
    /// Returns the proto ID that was saved for the player's hero on a server, or 0 if there is none. Earlier versions could save it under the default
    /// server's ID, so that one is tried as well.
    /// </summary>
    internal static int SavedProtoOf(string server) => Preferences.GetInt(PreferenceKeyOf(server), Preferences.GetInt(PreferenceKeyOf(LoginManager.default_serber_id)));

    /// <summary>The index of the player's class in class_proto.</summary>
    public static int ClassIndex => Array.IndexOf([.. StarterHeroes], Proto);

    /// <summary>The proto IDs of the heroes in the exploration scene. Empty at home.</summary>
    static int[] Team => ExploreManager.Instance.GetIsExploreScene() ? [.. ExploreManager.Instance.GetAllInExploreHeroDatas().Select(ProtoOf)] : [];

    /// <summary>Whether a team is exploring without the player's own hero.</summary>
    public static bool IsMissingFromTeam => Team is [_, ..] team && !team.Contains(Proto);

    /// <summary>
    /// The proto ID of the player's own hero. While a team is exploring without this hero, it is the proto ID of the team's first hero instead.
    /// </summary>
    public static int Leader => IsMissingFromTeam ? Team[0] : Proto;

    /// <summary>
    /// Returns a random hero other than the leader. During an exploration, only chooses from the team. Returns 0 if there is no such hero.
    /// </summary>
    public static int RandomTeammate()
    {
        var leader = Leader;
        int[] friends = [.. (Team is [_, ..] team ? team : HeroListManager.Instance.getAllHeroData().Select(ProtoOf)).Where(hero => hero != leader).Distinct()];
        return friends.Length == 0 ? 0 : friends[Random.Shared.Next(friends.Length)];
    }

    /// <summary>
    /// Returns the speaker of a line. If the intended hero is not in the team, returns a team member without any lines in this dialogue. If there is
    /// no such member, returns Ottilie.
    /// </summary>
    public static int SpeakerFor(int hero, IEnumerable<int> speakers) =>
        Team is not [var first, ..] team || team.Contains(hero) ? hero : team.Append(Ottilie).Except(speakers).FirstOrDefault(first);

    /// <summary>Replaces the hero in a sprite's image.</summary>
    /// <param name="other">The model name of the hero that the image shows now. It is a part of the sprite's name.</param>
    internal static void Show(Node node, string other, int proto)
    {
        if (node.Get<UISprite>() is { } picture && servant_hero_proto.Instance.FindById(proto) is { } hero && model_config.Instance.FindById(hero.resId) is { } model)
            picture.SpriteName = picture.SpriteName.Replace(other, model.role_path, StringComparison.Ordinal);
    }

    static int ProtoOf(BaseData hero) => hero.getValueInt32(ATTR_PROTOID);
}

/// <summary>Shows the player's own hero, or the leader of the exploring team, in place of the template's hero.</summary>
public sealed class OwnHeroPicture : WoxComponent
{
    const string First = "vanguard";

    protected override void onCreated() => OwnHero.Show(Node, First, OwnHero.Leader);
}

/// <summary>
/// Replaces the picture of the hero Pim in a template with a random hero of the player, other than the leader. Hides the picture if there is no such
/// hero.
/// </summary>
public sealed class FriendPicture : WoxComponent
{
    const string Pim = "tinker";

    protected override void onCreated()
    {
        var friend = OwnHero.RandomTeammate();
        Node.Active = friend > 0;
        OwnHero.Show(Node, Pim, friend);
    }
}
