using System.Globalization;
using Client;

namespace App;

sealed record AppOptions
{
    public const string Usage = """
        The game
        --data DIR        the writable folder; default: run-data, and in a published game one of the player's own
        --config FILE     another configuration than the package's, such as the one that --standin writes
        --package DIR     the read-only folder of the game; default: the one beside the program
        --days N          the clock of the game's own servers is so many days ahead, to try what comes with time
        --language LANG   the game speaks this language from now on, be it ready or not: "de"
        --size 1024x768   the window opens in this size
        --weak            the network is slow and loses every twentieth request

        To look at it
        --open WINDOW     opens a window with real data, as a player who owns a lot; its arguments may follow: "ExplainWnd 5"
             city         the main screen, where a line of script may follow; "newcomer" is that of a new player
             "lesson 30"  a lesson; "lesson 3 newcomer" gives it to a new player
             siege        the town on a night with the dead in its streets; "land" is the guild's land, "hunt" a Storm Hunt on it
             battle       a battle, where may follow: auto (it fights itself), boss, entrance, story (the one with which the game begins, or with "win" its end),
                          break (a break-through is at hand), fall (the heroes lose), win, finds (the team has found something), a type such as mirror,
                          or heroes, foes, the place and what they show first by their rows: 40101 151012 5 4010103,
                          or a fight of the road: 100299
             FILE         the windows that a file names, one a line: --shot then names a folder for a picture of each;
                          with "newcomer" in the first, they are those of a new player
        --show NAME       shows one template in place of the game, by the end of its path: Samples/bag
        --sources DIR     the top of the sources: window templates and art are read from there, so a change needs no build
        --play FILE       plays a player by the lines of a file, and ends; --shot then names a folder for pictures of all stops,
                          or with --every a film, which goes on until --frames
        --shot FILE       saves the last frame as a PNG file; without --frames that is the 60th, when windows have come to rest
        --every N         with --shot: saves each Nth frame as a picture with its number, without waiting for the clock in between
        --between         with --every: saves what a fast screen shows half-way to each of these frames, too
        --record FILE     saves what is heard as a WAV file, with or without a sound device
        --frames N        ends after N logic frames
        --headless        runs without a window

        Tables and texts of the sources, here or in --sources
        --check           holds the rows of all data tables against their declarations, and ends
        --texts LANG      prints the texts that are new or have changed since they were translated, one a line, and ends
        --translate LANG  takes such lines, translated, from the standard input, and ends

        Servers
        --standin DIR     runs the stand-in for the game's servers, which keeps its state there, until it is interrupted
        --attached        with --standin: ends when its input does

        --help            shows this
        """;

    const int RestFrames = 60;

    public string Package { get; private set; } = Path.Combine(AppContext.BaseDirectory, "package");
    public string Data { get; private set; } = PublishedBuild.IsPublished ? PublishedBuild.Folder : "run-data";
    public string Config { get; private set; } = "";
    public string? StandIn { get; private set; }
    public bool Attached { get; private set; }
    public string Sources { get; private set; } = "";
    public string? Show { get; private set; }
    public string? Open { get; private set; }
    public string? Play { get; private set; }
    public int Days { get; private set; }
    public string? Language { get; private set; }
    public (int Width, int Height)? Size { get; private set; }
    public bool Weak { get; private set; }
    public bool Check { get; private set; }
    public string? Texts { get; private set; }
    public string? Translate { get; private set; }
    public bool Help { get; private set; }
    public bool Headless { get; private set; }
    public int Frames { get; private set; }
    public string? Shot { get; private set; }
    public string? Record { get; private set; }
    public int Every { get; private set; }
    public bool Between { get; private set; }

    /// <exception cref="FormatException">The message explains what is wrong.</exception>
    public static AppOptions Parse(string[] arguments)
    {
        var options = new AppOptions();
        for (var i = 0; i < arguments.Length; i++)
        {
            var name = arguments[i];
            switch (name)
            {
                case "--package": options.Package = Value(); break;
                case "--data": options.Data = Value(); break;
                case "--config": options.Config = Path.GetFullPath(Value()); break;
                case "--standin": options.StandIn = Path.GetFullPath(Value()); break;
                case "--attached": options.Attached = true; break;
                case "--sources": options.Sources = Path.GetFullPath(Value()); break;
                case "--show": options.Show = Value(); break;
                case "--open": options.Open = Value(); break;
                case "--play": options.Play = Value(); break;
                case "--days": options.Days = Number(Value()); break;
                case "--language": options.Language = Tongue(Value()); break;
                case "--size": options.Size = Pixels(Value()); break;
                case "--weak": options.Weak = true; break;
                case "--shot": options.Shot = Value(); break;
                case "--frames": options.Frames = Number(Value()); break;
                case "--record": options.Record = Value(); break;
                case "--every": options.Every = Number(Value()); break;
                case "--between": options.Between = true; break;
                case "--check": options.Check = true; break;
                case "--texts": options.Texts = Value(); break;
                case "--translate": options.Translate = Value(); break;
                case "--help": options.Help = true; break;
                case "--headless": options.Headless = true; break;
                default: throw new FormatException($"There is no option \"{name}\". Options are:\n{Usage}");
            }

            string Value() => ++i < arguments.Length ? arguments[i] : throw new FormatException($"{name} needs a value.");
            string Tongue(string code) => code == "en" || TablePacker.Languages.Contains(code)
                ? code : throw new FormatException($"There is no language \"{code}\", only en {string.Join(' ', TablePacker.Languages)}.");
            (int, int) Pixels(string text) => text.Split('x') is [var width, var height] ? (Number(width), Number(height))
                : throw new FormatException($"{name} needs a width and a height like 1024x768, not \"{text}\".");
            int Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0
                ? number : throw new FormatException($"{name} needs a number above 0, not \"{text}\".");
        }
        if (options is { Headless: true, Shot: not null }) throw new FormatException("--shot needs a window; leave out --headless.");
        if (options is { Every: > 0, Shot: null }) throw new FormatException("--every needs --shot, which names its pictures.");
        if (options is { Between: true, Every: 0 }) throw new FormatException("--between needs --every, which says what it lies between.");
        if (options is { Shot: not null, Play: null, Frames: 0 }) options.Frames = RestFrames;
        if (options.Sources.Length == 0 && (options.Check || (options.Texts ?? options.Translate) is not null)) options.Sources = Path.GetFullPath(".");
        if (options.Sources.Length > 0 && !Directory.Exists(Path.Combine(options.Sources, "src/Client")))
            throw new FormatException($"There are no sources in {options.Sources}. Name their top folder with --sources.");
        if (new[] { options.Package, options.Config, options.Play }.FirstOrDefault(static place => place?.Length > 0 && !Path.Exists(place)) is { } missing)
            throw new FormatException($"{missing} does not exist.");
        return options;
    }
}
