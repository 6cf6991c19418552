namespace StandIn;

/// <summary>
/// The titles, portraits and frames that a role owns. For each ID, the value is the time when the item expires, in Unix seconds; 0 if never.
/// </summary>
public sealed class Wardrobe
{
    public SortedDictionary<int, int> Titles = [];
    public SortedDictionary<int, int> Icons = [];
    public SortedDictionary<int, int> Frames = [];
    /// <summary>
    /// New titles, which the client announces at the next login. If the player chooses one of them earlier, it is removed from this list.
    /// </summary>
    public List<int> NewTitles = [];
}

/// <summary>Lets players change their title, portrait and frame, and removes expired ones.</summary>
public sealed class WardrobeChanges(Game game) : IFeature
{
    public void Register(Routes on)
    {
        on.Msg<title_change_c2s>((role, ask) =>
        {
            Refusal.If(ask.title != 0 && !Owns(role.Wardrobe.Titles, ask.title), Refusal.NotEnoughItems);
            role[RoleKey.Title] = ask.title;
            role.Wardrobe.NewTitles.Remove(ask.title);
            role.Send(new title_change_s2c(ask.title));
        });
        on.Msg<icon_change_c2s>((role, ask) =>
        {
            Refusal.If(!Owns(role.Wardrobe.Icons, ask.icon), Refusal.NotEnoughItems);
            role[RoleKey.Icon] = ask.icon;
            role.Send(new icon_change_s2c(ask.icon));
        });
        on.Msg<frame_change_c2s>((role, ask) =>
        {
            Refusal.If(!Owns(role.Wardrobe.Frames, ask.frame), Refusal.NotEnoughItems);
            role[RoleKey.Frame] = ask.frame;
            role.Send(new frame_change_s2c(ask.frame));
        });
    }

    /// <summary>Adds the titles and frames of claimed achievements, and replaces expired ones with the default.</summary>
    public void CatchUp(Role role)
    {
        var wardrobe = role.Wardrobe;
        foreach (var title in game.Table<title_proto>()._table.Where(row => IsEarned(role, wardrobe.Titles, row.Number, row.achieveid)))
        {
            role.Give(title.Number, 1);
            if (!wardrobe.NewTitles.Contains(title.Number)) wardrobe.NewTitles.Add(title.Number);
        }
        foreach (var frame in game.Table<frame_proto>()._table.Where(row => IsEarned(role, wardrobe.Frames, row.Number, row.achieveid)))
            role.Give(frame.Number, 1);
        RemoveExpired(role, wardrobe.Titles, RoleKey.Title, 0, static title => new title_delete_s2c(title));
        RemoveExpired(role, wardrobe.Icons, RoleKey.Icon, role.DefaultPortrait, static icon => new icon_delete_s2c(icon));
        RemoveExpired(role, wardrobe.Frames, RoleKey.Frame, Role.DefaultFrame, static frame => new frame_delete_s2c(frame));
    }

    static bool IsEarned(Role role, SortedDictionary<int, int> owned, int id, int achievement) =>
        achievement != 0 && !owned.ContainsKey(id) && role.State<AchievementProgress>().Tasks.Exists(task => task.Id == achievement && task.IsClaimed);

    void RemoveExpired(Role role, SortedDictionary<int, int> owned, uint worn, int instead, Func<int, base_message> createMessage)
    {
        foreach (var id in owned.Keys.Where(id => !Owns(owned, id)).ToArray())
        {
            owned.Remove(id);
            if (role[worn] == id) role[worn] = instead;
            role.Send(createMessage(id));
        }
    }

    public void OnLogin(Role role)
    {
        var wardrobe = role.Wardrobe;
        wardrobe.Icons.TryAdd((int)role[RoleKey.Icon], 0);
        wardrobe.Frames.TryAdd((int)role[RoleKey.Frame], 0);
        foreach (var hero in role.Company.Heroes) wardrobe.Icons.TryAdd(role.PortraitOf(hero.Proto), 0);
        role.Send(new title_init_s2c([.. Left(wardrobe.Titles).Select(static each => new title_data(each.Key, each.Value))], [.. wardrobe.NewTitles]));
        wardrobe.NewTitles.Clear();
        role.Send(new icon_init_s2c([.. Left(wardrobe.Icons).Select(static each => new icon_data(each.Key, each.Value))]));
        role.Send(new frame_init_s2c([.. Left(wardrobe.Frames).Select(static each => new frame_data(each.Key, each.Value))]));
    }

    bool Owns(SortedDictionary<int, int> owned, int id) => owned.TryGetValue(id, out var until) && (until == 0 || until > game.Now);

    /// <summary>Returns the items that have not expired, with the remaining time in seconds. 0 if an item never expires.</summary>
    IEnumerable<KeyValuePair<int, int>> Left(SortedDictionary<int, int> owned) =>
        owned.Where(each => Owns(owned, each.Key)).Select(each => KeyValuePair.Create(each.Key, each.Value == 0 ? 0 : each.Value - game.Now));
}
