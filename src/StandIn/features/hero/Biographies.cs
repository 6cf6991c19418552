namespace StandIn;

/// <summary>The biography chapters that a role has unlocked, by kind of hero.</summary>
[SavedAs("Memoirs")]
public sealed class BiographyProgress
{
    [JsonPropertyName("Told")] public SortedDictionary<int, SortedSet<byte>> UnlockedChapters = [];
}

/// <summary>
/// Heroes reveal chapters of their biographies at certain levels, at certain levels of trust, or once the player gets a certain item or another hero.
/// Unlocked chapters stay unlocked.
/// </summary>
public sealed class Biographies : IFeature, IPlayerActionListener
{
    const int ByTrust = 1, ByItem = 2, ByFriend = 3, ByLevel = 4;

    /// <summary>Runs after the heroes' feature, since clients need the heroes first.</summary>
    public int Order => 30;

    public void OnLogin(Role role) =>
        role.Send(new biography_init_s2c([.. role.State<BiographyProgress>().UnlockedChapters.Select(static hero => new hero_biography(hero.Key, [.. hero.Value]))]));

    public void CatchUp(Role role) => SendNewChapters(role);

    public void Count(Role role, PlayerAction action, int count)
    {
        if (action is PlayerAction.TrainedHero or PlayerAction.RaisedTrustLevel) SendNewChapters(role);
    }

    static void SendNewChapters(Role role)
    {
        var unlocked = role.State<BiographyProgress>().UnlockedChapters;
        foreach (var hero in role.Company.Heroes)
        {
            var conditions = role.HeroRow(hero.Proto).biography_opentype;
            for (byte chapter = 1; chapter <= conditions.Count; chapter++)
            {
                if (unlocked.GetValueOrDefault(hero.Proto)?.Contains(chapter) == true || !IsMet(role, hero, conditions[chapter - 1].list)) continue;
                if (!unlocked.TryGetValue(hero.Proto, out var chapters)) unlocked[hero.Proto] = chapters = [];
                chapters.Add(chapter);
                role.Send(new biography_unlock_s2c(hero.Proto, chapter));
            }
        }
    }

    static bool IsMet(Role role, Hero hero, List<int> condition) => condition is [_, var type, var value, ..] && type switch
    {
        ByTrust => hero.TrustLevel >= value,
        ByItem => role.Count(value) > 0,
        ByFriend => role.Handbook.Heroes.Contains(value),
        ByLevel => hero.Level >= value,
        _ => false,
    };
}
