using System.Globalization;
using StandIn;

namespace App;

sealed record AppOptions
{
    public const string Usage = """
        The game
        --data DIR        the writable folder, which must be new, empty or the game's own; default: run-data, and in a published game the user's own folder
        --config FILE     the configuration file, such as the one that --standin writes; default: the one in the package
        --package DIR     the read-only folder of the game; default: the one next to the program
        --days N          sets the clock of the game's own servers N days ahead, to test what changes with time; it never goes back, so use another --data
        --language LANG   sets the language of the game, even if its translation is incomplete: "de"
        --size 1024x768   the size of the window
        --weak            simulates a slow network that loses every twentieth request

        Previews
        --open WINDOW     opens a window as an advanced player sees it; its arguments can follow: "ExplainWnd 5"
             ItemTips     a tip, by the name of its template
             city         the main screen; a line of script can follow; "newcomer" shows it for a new player
             "lesson 30"  a lesson; "lesson 3 newcomer" shows it for a new player
             siege        the town at night with zombies in its streets; "land" shows the guild's land, and "hunt" a Storm Hunt there
             battle       a battle; can be followed by: auto (automatic battle), boss, entrance, story (the opening battle, or with "win" its end),
                          break (a breakthrough is possible), fall (the heroes lose), win, finds (the team has found items), a type such as mirror,
                          or the IDs of heroes, enemies, the place and the first skill: 40101 151012 5 4010103,
                          or the ID of a battle on the road: 100299
             FILE         the windows that a file lists, one on each line, with their tabs; --shot is then the folder for their pictures;
                          with "newcomer" on the first line, they are shown for a new player
             all          the same for all windows of the game
        --show NAME       shows a single template instead of the game, by the end of its path: Samples/bag
        --sources DIR     the root folder of the sources; window templates and art are read from there, so changes need no build
        --play FILE       plays the game from a script, and exits; --shot is then the folder for a picture of each window and scene,
                          or with --every for a film, which ends after --frames
        --shot FILE       saves the last frame as a PNG file; without --frames, as soon as the window has finished opening
        --every N         with --shot: saves every Nth frame as a numbered picture, as fast as possible
        --between         with --every: also saves the interpolated frame halfway to each of these frames
        --record FILE     saves the sound as a WAV file, with or without a sound device
        --frames N        exits after N logic frames
        --headless        runs without a window

        Data tables and texts, in the current folder or in --sources
        --check           checks the rows of all data tables against their declarations, and exits
        --texts LANG      prints the texts that are not translated into a language, one on each line, and exits
        --translate LANG  saves translations from the standard input, in the format of --texts, and exits

        Servers
        --standin DIR     runs the stand-in for the game's servers until it is interrupted; its state is saved in DIR
        --attached        with --standin: exits when its standard input is closed

        --help            shows this text
        """;

    /// <summary>With a later date, the servers' times would no longer fit into the messages.</summary>
    const int MaxDays = 3650;
    const int MaxPixels = 8192;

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

    /// <exception cref="FormatException">An option is invalid. The message explains why.</exception>
    public static AppOptions Parse(string[] arguments)
    {
        var options = new AppOptions();
        for (var i = 0; i < arguments.Length; i++)
        {
            var name = arguments[i];
            switch (name)
            {
                case "--package": options.Package = Value(); break;
                case "--data": options.Data = Folder(); break;
                case "--config": options.Config = Path.GetFullPath(Value()); break;
                case "--standin": options.StandIn = Folder(); break;
                case "--attached": options.Attached = true; break;
                case "--sources": options.Sources = Path.GetFullPath(Value()); break;
                case "--show": options.Show = Value(); break;
                case "--open": options.Open = Value(); break;
                case "--play": options.Play = Value(); break;
                case "--days": options.Days = Number(Value(), MaxDays); break;
                case "--language": options.Language = LanguageCode(Value()); break;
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

            string Value() => ++i < arguments.Length && arguments[i].Length > 0 ? arguments[i] : throw new FormatException($"{name} needs a value.");
            string Folder() => Path.TrimEndingDirectorySeparator(Path.GetFullPath(Value()));
            string LanguageCode(string code) => code == "en" || TablePacker.Languages.Contains(code)
                ? code : throw new FormatException($"There is no language \"{code}\", only en {string.Join(' ', TablePacker.Languages)}.");
            (int, int) Pixels(string text) => text.Split('x') is [var width, var height] ? (Number(width, MaxPixels), Number(height, MaxPixels))
                : throw new FormatException($"{name} needs a width and a height like 1024x768, not \"{text}\".");
            int Number(string text, int max = int.MaxValue) =>
                int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0 && number <= max
                    ? number : throw new FormatException($"{name} needs a number from 1 to {max}, not \"{text}\".");
        }
        if (options is { Headless: true, Shot: not null }) throw new FormatException("--shot needs a window; leave out --headless.");
        if (options is { Every: > 0, Shot: null }) throw new FormatException("--every needs --shot, which sets where the pictures are saved.");
        if (options is { Between: true, Every: 0 }) throw new FormatException("--between needs --every.");
        if (options is { Shot: not null, Play: null, Frames: 0 }) options.Frames = WindowSetups.FramesToScreenshot(options.Open?.Split(' ')[0] ?? "");
        if (options.Sources.Length == 0 && (options.Check || (options.Texts ?? options.Translate) is not null)) options.Sources = Path.GetFullPath(".");
        if (options.Sources.Length > 0 && !Directory.Exists(Path.Combine(options.Sources, "src/Client")))
            throw new FormatException($"There are no sources in {options.Sources}. Set their root folder with --sources.");
        if (new[] { options.Config, options.Play }.FirstOrDefault(static path => path?.Length > 0 && !Path.Exists(path)) is { } missing)
            throw new FormatException($"{missing} does not exist.");
        if (options is { StandIn: { } servers, Attached: false }) DataFolder.CheckOwner(servers, StandInProcess.LockFile);
        else if (options.StandIn is null && arguments.Contains("--data"))
        {
            DataFolder.CheckOwner(options.Data, DataFolder.LockFile);
            DataFolder.CheckOwner(GameServers.FolderFor(options.Data), StandInProcess.LockFile);
        }
        return options;
    }
}
