using static Client.AttrKeyDefine;

namespace Client;

/// <summary>Whom the captain chose to begin with: the first who came of those with whom one can begin.</summary>
public static class OwnHero
{
    static IEnumerable<int> Beginners => class_proto.Instance._table.Select(static row => row.model_id);

    /// <summary>The row of the hero. Before any is there, that of the first class.</summary>
    public static int Proto
    {
        get
        {
            int[] beginners = [.. Beginners];
            return HeroListManager.Instance.getAllHeroData().Where(hero => beginners.Contains(ProtoOf(hero))).MinBy(static hero => hero.getValueInt64(ATTR_ID)) is { } own ? ProtoOf(own) : beginners[0];
        }
    }

    /// <summary>Which of the classes it is, from 0.</summary>
    public static int Class => Array.IndexOf([.. Beginners], Proto);

    /// <summary>Somebody else of the team, another one each time; none while the captain's own is alone.</summary>
    public static int AnyFriend()
    {
        var own = Proto;
        int[] friends = [.. HeroListManager.Instance.getAllHeroData().Select(ProtoOf).Where(hero => hero != own).Distinct()];
        return friends.Length == 0 ? 0 : friends[Random.Shared.Next(friends.Length)];
    }

    /// <summary>Puts a hero where a template has another.</summary>
    internal static void Show(Node place, string other, int proto)
    {
        if (place.Get<UISprite>() is { } picture && servant_hero_proto.Instance.FindById(proto) is { } hero && model_config.Instance.FindById(hero.resId) is { } model)
            picture.SpriteName = picture.SpriteName.Replace(other, model.role_path, StringComparison.Ordinal);
    }

    static int ProtoOf(BaseData hero) => hero.getValueInt32(ATTR_PROTOID);
}

/// <summary>Shows the captain's own hero where the template has the first of all.</summary>
public sealed class OwnHeroPicture : WoxComponent
{
    const string First = "vanguard";

    protected override void onCreated() => OwnHero.Show(Node, First, OwnHero.Proto);
}

/// <summary>Shows one of the captain's other heroes where the template has Pim.</summary>
public sealed class FriendPicture : WoxComponent
{
    const string Pim = "tinker";

    protected override void onCreated() => OwnHero.Show(Node, Pim, OwnHero.AnyFriend());
}
