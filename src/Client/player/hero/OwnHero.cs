using static Client.AttrKeyDefine;

namespace Client;

/// <summary>Whom the captain chose to begin with: the first who came of those with whom one can begin.</summary>
public static class OwnHero
{
    /// <summary>She lights the lamps, so she is on every road.</summary>
    const int Ottilie = 50401;

    static IEnumerable<int> Beginners => class_proto.Instance._table.Select(static row => row.model_id);

    /// <summary>The row of the hero. Before any is there, that of the first class.</summary>
    public static int Proto
    {
        get
        {
            int[] beginners = [.. Beginners];
            return HeroListManager.Instance.getAllHeroData().Where(hero => beginners.Contains(ProtoOf(hero))).MinBy(static hero => hero.getValueInt64(ATTR_ID)) is { } own
                ? ProtoOf(own) : beginners[0];
        }
    }

    static string KeyOn(string server) => $"ownhero_{server}";

    /// <summary>For the list of towns, which is there before the heroes are.</summary>
    internal static void Remember() => Preferences.SetInt(KeyOn(LoginData.Instance.serverID), Proto);

    /// <summary>The captain's own hero in a town that he has visited from here; 0 for any other.</summary>
    internal static int In(string server) => Preferences.GetInt(KeyOn(server));

    /// <summary>Which of the classes it is, from 0.</summary>
    public static int Class => Array.IndexOf([.. Beginners], Proto);

    /// <summary>Who is out on a level of the road that is shown; nobody at home.</summary>
    static int[] Team => ExploreManager.Instance.GetIsExploreScene() ? [.. ExploreManager.Instance.GetAllInExploreHeroDatas().Select(ProtoOf)] : [];

    /// <summary>A team is out without the captain's own hero.</summary>
    public static bool IsAway => Team is [_, ..] team && !team.Contains(Proto);

    /// <summary>The captain's own hero, or who leads the team without that one.</summary>
    public static int Leader => IsAway ? Team[0] : Proto;

    /// <summary>Somebody else of the team, another one each time; none while the first is alone.</summary>
    public static int AnyFriend()
    {
        var leader = Leader;
        int[] friends = [.. (Team is [_, ..] team ? team : HeroListManager.Instance.getAllHeroData().Select(ProtoOf)).Where(hero => hero != leader).Distinct()];
        return friends.Length == 0 ? 0 : friends[Random.Shared.Next(friends.Length)];
    }

    /// <summary>Who says what a hero would say who has stayed at home: somebody of the team who has no words yet, or Ottilie.</summary>
    public static int InsteadOf(int hero, IEnumerable<int> speakers) =>
        Team is not [var first, ..] team || team.Contains(hero) ? hero : team.Append(Ottilie).Except(speakers).FirstOrDefault(first);

    /// <summary>Puts a hero where a template has another.</summary>
    internal static void Show(Node place, string other, int proto)
    {
        if (place.Get<UISprite>() is { } picture && servant_hero_proto.Instance.FindById(proto) is { } hero && model_config.Instance.FindById(hero.resId) is { } model)
            picture.SpriteName = picture.SpriteName.Replace(other, model.role_path, StringComparison.Ordinal);
    }

    static int ProtoOf(BaseData hero) => hero.getValueInt32(ATTR_PROTOID);
}

/// <summary>Shows the captain's own hero where the template has the first of all; on the road, whoever leads the team.</summary>
public sealed class OwnHeroPicture : WoxComponent
{
    const string First = "vanguard";

    protected override void onCreated() => OwnHero.Show(Node, First, OwnHero.Leader);
}

/// <summary>Shows one of the captain's other heroes where the template has Pim, and nobody when the first is alone.</summary>
public sealed class FriendPicture : WoxComponent
{
    const string Pim = "tinker";

    protected override void onCreated()
    {
        var friend = OwnHero.AnyFriend();
        Node.Active = friend > 0;
        OwnHero.Show(Node, Pim, friend);
    }
}
