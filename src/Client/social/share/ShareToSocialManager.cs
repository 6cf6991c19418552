namespace Client;

/// <summary>Shares a hero by copying a text about the hero to the clipboard, since the game is not connected to a social network.</summary>
public sealed class ShareToSocialManager
{
    static ShareToSocialManager? instance;

    public static ShareToSocialManager Instance => instance ??= new();

    /// <param name="onFinish">Receives true if the text was copied.</param>
    public void shareHero(string heroId, Action<bool>? onFinish)
    {
        var hero = servant_hero_proto.Instance.Find(heroId);
        if (hero is not null) GameUtils.CopyStr(Text("SHARE_HERO_LINE_STR", Text(hero.namekey)));
        onFinish?.Invoke(hero is not null);
    }
}
