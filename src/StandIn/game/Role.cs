namespace StandIn;

/// <summary>A role and all that belongs to it. What is changed here is told to its client at once and stored with the request.</summary>
public sealed partial class Role(Game game, long id)
{
    RoleRecord Record => State<RoleRecord>();

    public long Id => id;
    public Game Game => game;
    public string Name => Record.Texts.TryGetValue(RoleKey.Name, out var name) ? name : throw new InvalidDataException($"The folder roles/{id} has lost its {nameof(RoleRecord)}");
    public int Class => Record.Class;

    public Account Account => game.Store.Get<Account>(Account.DocumentOf(Record.Account));
    public bool IsPlaying => Account.Role == id;

    /// <summary>The player's client can be reached at this moment. <see cref="IsPlaying"/> stays true when it was killed.</summary>
    public bool IsOnline => game.Channels.ContainsKey(id);

    /// <summary>What a feature keeps of this role: any class with public fields, fresh at first.</summary>
    public T State<T>() where T : class, new() => game.Store.Get<T>($"roles/{id}/{SavedName<T>.Value}");

    /// <summary>Tells the role's client: with the answer when it is asking, else as soon as it can be reached.</summary>
    public void Send(base_message message) => game.Send(this, message);

    /// <summary>A number of the player's record. Gold that was earned is spent before gold that was bought.</summary>
    public long this[uint key]
    {
        get => Record.Numbers.GetValueOrDefault(key == RoleKey.BoughtGold && !Account.BuysGold() ? RoleKey.Gold : key);
        set
        {
            value = Math.Min(value, kvobject.MaxOf(key));
            if (this[key] == value) return;
            Record.Numbers[key] = value;
            if (key == RoleKey.Gold && Record.Numbers.GetValueOrDefault(RoleKey.BoughtGold) > value) Record.Numbers[RoleKey.BoughtGold] = value;
            if (key is RoleKey.Level or RoleKey.Icon or RoleKey.Frame or RoleKey.Title) ShowGuild();
            if (key == RoleKey.OfResource(ResourceTypeDefine.ACHIEVEPOINT)) HasReached(RankDefine.RankType.ACHIEVE_POINT);
            Send(new object_update_s2c(key == RoleKey.Gold ? [RoleKey.Attribute(key, value), RoleKey.Attribute(RoleKey.BoughtGold, this[RoleKey.BoughtGold])] : [RoleKey.Attribute(key, value)]));
        }
    }

    public o Attributes() => new(id,
    [
        .. RoleKey.Numbers.Select(key => RoleKey.Attribute(key, this[key])),
        .. Record.Texts.Select(text => new kvobject { key = text.Key, value = text.Value }),
    ]);

    /// <summary>Tells all numbers of the role, its heroes and its things once more.</summary>
    public void SendNumbers()
    {
        Send(new object_update_s2c(Attributes().attrs));
        foreach (var hero in Company.Heroes) Send(new hero_update_statu_s2c(hero.Id, HeroNumbers.Of(this, hero), []));
        Send(new update_item_list_s2c([.. Bag.Items.Select(static item => new item_attr(item.Id, [RoleKey.Attribute(ItemAttrKey.ITEM_ATTR_COUNT, item.Count)]))]));
    }

    /// <summary>How other players see the role.</summary>
    public display_role Display() => BotPlayers.Display(this) ?? new(id, Name, (int)this[RoleKey.Level], (int)this[RoleKey.Icon], (int)this[RoleKey.Frame], (int)this[RoleKey.Title]);

    public r Summary() => new(id, Name, Class, (int)this[RoleKey.Level], 0);
}

public sealed class RoleRecord
{
    public string Account = "";
    public int Class;
    public bool HasChangedName;
    public int Created;
    /// <summary>Minutes by which the town's clock was ahead of UTC then, so that its day stays the first when the clock changes. Former games did not note it.</summary>
    public int? CreatedIn;
    public bool HasPlayed;
    /// <summary>The battle that tells the story's beginning has been fought.</summary>
    public bool KnowsBeginning;
    public int LastDay;
    /// <summary>What the client has been told of the town's clock: minutes ahead of UTC.</summary>
    public int Zone;
    public int LoginDays;
    public SortedDictionary<uint, long> Numbers = [];
    public SortedDictionary<uint, string> Texts = [];
}
