namespace Client;

/// <summary>Takes a hero out into the world. Without a network of its own, a line about the hero goes to the clipboard, to be pasted anywhere.</summary>
public sealed class ShareToSocialManager
{
    static ShareToSocialManager? instance;

    public static ShareToSocialManager Instance => instance ??= new();

    /// <param name="onFinish">Hears whether it went well.</param>
    public void shareHero(string heroId, Action<bool>? onFinish)
    {
        var hero = servant_hero_proto.Instance.Find(heroId);
        if (hero is not null) GameUtils.CopyStr(Text("SHARE_HERO_LINE_STR", Text(hero.namekey)));
        onFinish?.Invoke(hero is not null);
    }
}
