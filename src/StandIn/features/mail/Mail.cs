namespace StandIn;

public sealed class Mailbox
{
    public long LastId;
    public List<Letter> Letters = [];
    /// <summary>
    /// The IDs of letters that the client has not received, because they did not fit into the login message. They are sent once the player has
    /// removed other letters.
    /// </summary>
    [JsonPropertyName("Untold")] public SortedSet<long> UnsentLetters = [];
}

/// <summary>Players' messages to the operators of the servers.</summary>
public sealed class OperatorMail
{
    public List<Letter> Letters = [];
}

public sealed class Letter
{
    /// <summary>
    /// The types of letters that clients know: from the town, from the servers' operators, from a player to the guild, and from a player to another
    /// player.
    /// </summary>
    public const byte FromTown = 1, FromOperators = 2, ToGuild = 3, ToPlayer = 4;

    public long Id;
    public byte Type = FromTown;
    public int Time;
    /// <summary>The player's number of login days when the letter arrived. Letters with items expire after a number of further login days.</summary>
    [JsonPropertyName("Day")] public int ArrivalLoginDays;
    /// <summary>The role ID of the player who wrote the letter. 0 for letters from the town.</summary>
    public long From;
    public string FromName = "";
    /// <summary>Plain text in players' letters. In letters from the town, keys of texts that each client shows in its own language.</summary>
    public string Title = "", Text = "";
    /// <summary>Values for the placeholders in the letter's text. Only letters that the game itself sends have placeholders.</summary>
    [JsonPropertyName("Words")] public string[] TextArguments = [];
    [JsonPropertyName("Things")] public rw[] Items = [];
    public bool IsRead;
    /// <summary>
    /// The latest known time when the letter was still on its way to the client. For a few seconds after this time, "delete all" keeps the letter if
    /// it has items, since the player has probably not seen it yet.
    /// </summary>
    [JsonPropertyName("SparedAt")] public int LastInTransitTime;
}

/// <summary>Players read letters, take the attached items and delete letters. A letter is deleted automatically once its items are taken.</summary>
public sealed class Mail(Game game) : IFeature
{
    /// <summary>The text key of letters with rewards that did not fit into the bag.</summary>
    public const string NoRoom = "MAIL_NO_ROOM";

    const int UnknownPlayer = 70;

    /// <summary>Letters expire after this many days.</summary>
    const int TownLetterDays = 10, PlayerLetterDays = 3;

    /// <summary>The letters must all fit into the login message.</summary>
    const int MaxPlayerLetters = 100;

    /// <summary>The oldest letters are sent first, since they expire first.</summary>
    const int MaxLettersAtLogin = 1000;

    public void Register(Routes on)
    {
        on.Msg<mail_read_c2s>(static (role, ask) =>
        {
            if (role.State<Mailbox>().Letters.Find(letter => letter.Id == ask.mailid) is { } letter) letter.IsRead = true;
        });
        on.Msg<mail_obtain_addition_c2s>(TakeItems);
        on.Msg<mail_obtain_all_c2s>(TakeAllItems);
        on.Msg<mail_delete_c2s>(static (role, ask) => Remove(role, Find(role, ask.mailid)));
        on.Msg<mail_delete_all_c2s>(Clear);
        on.Msg<mail_send_c2s>(Write);
        on.Web("/mail", SaveForOperators);
    }

    /// <summary>Sends a player's letter to another player, or to the whole guild if the player's position allows it.</summary>
    void Write(Role role, mail_send_c2s ask)
    {
        const int aDay = 10;
        // Players can only write to their guild or to another player. With a different type, a player's letter could look like one from the game
        // itself.
        Refusal.If(ask.type is not (Letter.ToGuild or Letter.ToPlayer), Refusal.Failed);
        var (title, text) = (PlayerTexts.CleanUp(ask.title), PlayerTexts.CleanUp(ask.content));
        Refusal.If(title.Length == 0 || text.Length == 0 || Engine.UIInput.WeightOf(title) > MailDefine.MaxTitleLength || Engine.UIInput.WeightOf(text) > MailDefine.MaxLength, Refusal.InvalidText);
        var today = role.Today<LettersWritten>();
        Refusal.If(today.Count++ >= aDay, Refusal.DailyLimitReached);
        foreach (var reader in ask.type == Letter.ToGuild ? GuildRecipients(role) : [Recipient(role, ask.toname)])
            if (!BotPlayers.Is(reader))
                Deliver(game.Role(reader), new Letter { Type = ask.type, From = role.Id, FromName = role.Name, Title = title, Text = text });
        role.Send(new mail_send_success_s2c());
    }

    static IEnumerable<long> GuildRecipients(Role role)
    {
        var guild = role.Circle(ChatChannelType.GUILD);
        Refusal.If(guild is null || !guild.MayWrite(role), Refusal.Failed);
        return guild!.Members(role)
            .Where(member => member != role.Id && (BotPlayers.Is(member) || !role.Game.Role(member).HasBlocked(role.Id)));
    }

    long Recipient(Role role, string name)
    {
        var reader = PlayerNames.Find(game.Registry.Roles, name) ?? role.Id;
        Refusal.If(reader == role.Id, UnknownPlayer);
        Refusal.If(role.IsBlocked(reader), Friends.PlayerIsBlocked);
        return reader;
    }

    [SavedAs("Written")]
    public sealed class LettersWritten
    {
        public int Count;
    }

    /// <summary>Saves a player's message in a document that the operators of the servers read.</summary>
    object? SaveForOperators(WebRequest ask)
    {
        const int longest = 1000, kept = 1000;
        var account = Account.DocumentOf(ask["account"]);
        if (!game.Store.Has(account) || !long.TryParse(ask["roleid"], out var role) || !game.Store.Get<Account>(account).Roles.Contains(role)) return null;
        if (ask["content"] is not { Length: > 0 and <= longest } text) return null;
        var letters = game.Store.Get<OperatorMail>("keepers").Letters;
        letters.Add(new Letter { From = role, FromName = game.Role(role).Name, Text = text, Time = game.Now });
        if (letters.Count > kept) letters.RemoveAt(0);
        return "ok";
    }

    public void OnLogin(Role role)
    {
        var box = role.State<Mailbox>();
        box.UnsentLetters = [.. box.Letters.Skip(MaxLettersAtLogin).Select(static letter => letter.Id)];
        role.Send(new mail_info_init_s2c([.. box.Letters.Take(MaxLettersAtLogin).Select(letter => ToWire(role, letter))]));
    }

    /// <summary>
    /// Sends a renamed player's new name to those online players who have letters from this player. Others receive it at their next login.
    /// </summary>
    internal void SendNewName(Role writer)
    {
        foreach (var reader in game.Players.Select(game.Role))
            Store.SkipIfDamaged(() =>
            {
                if (reader.IsPlaying && reader.State<Mailbox>().Letters.Exists(letter => letter.From == writer.Id)) OnLogin(reader);
            });
    }

    /// <summary>
    /// Returns the writer's current name, or the last known one if the writer no longer exists. Replies are addressed by name, so an old name would
    /// not work.
    /// </summary>
    static string WriterOf(Letter letter, Game game)
    {
        if (letter.From > 0) Store.SkipIfDamaged(() => letter.FromName = game.Role(letter.From).Name);
        return letter.FromName;
    }

    public void NewDay(Role role)
    {
        var box = role.State<Mailbox>();
        Letter[] old = [.. box.Letters.Where(letter => HasExpired(role, letter) && !(letter.Items.Length > 0 && box.UnsentLetters.Contains(letter.Id)))];
        if (old.Length > 0) RemoveAll(role, old);
    }

    /// <summary>For letters with items, only days on which the player has logged in count, so that nothing is lost during a long absence.</summary>
    bool HasExpired(Role role, Letter letter)
    {
        var (kept, days) = (IsFromTown(letter) ? TownLetterDays : PlayerLetterDays, role.State<RoleRecord>().LoginDays);
        return game.Now - letter.Time >= Season.Day * kept && (letter.Items.Length == 0 || days - letter.ArrivalLoginDays >= kept);
    }

    internal static void Deliver(Role role, Letter letter)
    {
        var box = role.State<Mailbox>();
        if (!IsFromTown(letter)) MakeRoom(role, box);
        letter.Id = ++box.LastId;
        letter.Time = role.Game.Now;
        letter.ArrivalLoginDays = role.State<RoleRecord>().LoginDays;
        box.Letters.Add(letter);
        role.Send(new mail_arrived_s2c(ToWire(role, letter)));
    }

    /// <summary>
    /// Deletes old letters to make space for a new one. Starts with the sender of the most letters, so that a single player cannot push out the
    /// letters of all other players. Must be called before the new letter is added, since clients hide the notice of new mail when letters are
    /// removed.
    /// </summary>
    static void MakeRoom(Role role, Mailbox box)
    {
        List<Letter> kept = [.. box.Letters.Where(static letter => !IsFromTown(letter))], old = [];
        while (kept.Count >= MaxPlayerLetters)
        {
            old.Add(kept.GroupBy(static letter => letter.From).MaxBy(static writer => writer.Count())!.First());
            kept.Remove(old[^1]);
        }
        if (old.Count > 0) RemoveAll(role, old);
    }

    static void TakeItems(Role role, mail_obtain_addition_c2s ask)
    {
        var letter = Find(role, ask.mailid);
        Refusal.If(letter.Items.Length == 0, Refusal.Failed);
        role.Give(letter.Items);
        role.Send(new mail_obtain_success_s2c(letter.Id, letter.Items));
        Remove(role, letter);
    }

    /// <summary>Letters whose items do not fit into the bag stay unchanged.</summary>
    static void TakeAllItems(Role role, mail_obtain_all_c2s ask)
    {
        Letter[] full = [.. LettersOfType(role, ask.type).Where(static letter => letter.Items.Length > 0)];
        Refusal.If(full.Length == 0, Refusal.Failed);
        var emptied = new List<Letter>();
        foreach (var letter in full.Where(letter => role.HasRoomFor(letter.Items)))
        {
            role.Give(letter.Items);
            emptied.Add(letter);
        }
        Refusal.If(emptied.Count == 0, Refusal.BagIsFull);
        role.Send(new mail_obtain_all_success_s2c(ask.type, RewardLists.Together(emptied.SelectMany(static letter => letter.Items))));
        RemoveAll(role, emptied);
    }

    /// <summary>
    /// Deletes all letters of a type. Letters with items are kept until a few seconds after they have reached the client. Otherwise, a double tap
    /// could delete a letter that the player has not seen. If the type is FromOperators, keeps all letters with items.
    /// </summary>
    void Clear(Role role, mail_delete_all_c2s ask)
    {
        RemoveAll(role, [.. LettersOfType(role, ask.type).Where(letter => letter.Items.Length == 0 || ask.type != Letter.FromOperators && !IsUnheard(letter))]);

        bool IsUnheard(Letter letter)
        {
            const int secondTouch = 5;
            if (role.State<Mailbox>().UnsentLetters.Contains(letter.Id)) return true;
            if (game.IsAlreadyQueued(role, new mail_arrived_s2c(ToWire(role, letter)))) letter.LastInTransitTime = game.Now;
            return game.Now - letter.LastInTransitTime < secondTouch;
        }
    }

    static void Remove(Role role, Letter letter)
    {
        role.State<Mailbox>().Letters.Remove(letter);
        role.Send(new mail_delete_s2c(letter.Id));
        SendMore(role);
    }

    static void RemoveAll(Role role, IReadOnlyCollection<Letter> letters)
    {
        var removed = letters.ToHashSet();
        role.State<Mailbox>().Letters.RemoveAll(removed.Contains);
        role.Send(new mail_delete_all_s2c([.. letters.Select(static letter => letter.Id)]));
        SendMore(role);
    }

    /// <summary>
    /// Sends some of the letters that did not fit into the login message, as far as the client has space for them. If a letter has items, the days
    /// until it expires are counted from now on, not from the day when it was written. Sends only a few letters at a time, since clients sort all
    /// their letters after each new one.
    /// </summary>
    static void SendMore(Role role)
    {
        const int atOnce = 50;
        var box = role.State<Mailbox>();
        box.UnsentLetters.IntersectWith(box.Letters.Select(static letter => letter.Id));
        for (var sent = 0; sent < atOnce && box.UnsentLetters.Count > 0 && box.Letters.Count - box.UnsentLetters.Count < MaxLettersAtLogin; sent++)
        {
            var next = box.Letters.Find(letter => letter.Id == box.UnsentLetters.Min)!;
            box.UnsentLetters.Remove(next.Id);
            (next.ArrivalLoginDays, next.LastInTransitTime) = (role.State<RoleRecord>().LoginDays, role.Game.Now);
            role.Send(new mail_arrived_s2c(ToWire(role, next)));
        }
    }

    static Letter Find(Role role, long id) => role.State<Mailbox>().Letters.Find(letter => letter.Id == id) ?? throw new Refusal(Refusal.Failed);

    /// <summary>
    /// Returns the letters of a type. FromTown and FromOperators count as the same type, since clients show both in one list. The request for this
    /// list can contain either type.
    /// </summary>
    static IEnumerable<Letter> LettersOfType(Role role, byte type) =>
        role.State<Mailbox>().Letters.Where(letter => letter.Type == type || IsFromTown(letter) && type is Letter.FromTown or Letter.FromOperators);

    static bool IsFromTown(Letter letter) => letter.Type is Letter.FromTown or Letter.FromOperators;

    static mi ToWire(Role role, Letter letter)
    {
        var ((title, builtTitle), (text, builtText)) = (TextToWire(role, letter, letter.Title), TextToWire(role, letter, letter.Text));
        return new mi
        {
            mailid = letter.Id, type = letter.Type, fromid = letter.From, from = WriterOf(letter, role.Game), toid = role.Id, toname = role.Name,
            title = title, title_1 = builtTitle, content = text, content_1 = builtText,
            systemitems = letter.Items, send_time = letter.Time, has_read = letter.IsRead ? 1 : 0,
        };
    }

    /// <summary>Returns a letter's plain text, or the number of a text that the client translates.</summary>
    static (string Plain, msg_str Built) TextToWire(Role role, Letter letter, string text)
    {
        const uint textKey = 5001;
        var row = IsFromTown(letter) ? role.Game.Table<server_language>()._table.FirstOrDefault(row => row.wordkey == text) : null;
        return row is null ? (text, new msg_str(0, [])) : ("", new msg_str(row.Number, [.. letter.TextArguments.Select(static each => new kvobject { key = textKey, value = each })]));
    }
}

public sealed partial class Role
{
    /// <summary>Sends the player a letter from the town.</summary>
    /// <param name="text">A key of server_language. The key of the title has the suffix "_TITLE".</param>
    /// <param name="things">Attached items.</param>
    /// <param name="words">Values for the placeholders {0} and so on.</param>
    public void Write(string text, rw[] things, params string[] words) =>
        Mail.Deliver(this, new Letter { Title = $"{text}_TITLE", Text = text, Items = things, TextArguments = words });
}
