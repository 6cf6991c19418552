using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Engine;
using SQLitePCL;

namespace StandIn.Tests;

/// <summary>Tests how the servers save documents, and how they take over the saved games of earlier versions.</summary>
public sealed class StoreTests : IDisposable
{
    /// <summary>The folder's name contains "%41", which SQLite must not read as "A".</summary>
    readonly string folder = Directory.CreateTempSubdirectory("store%41").FullName;

    string FileOf(string name) => Path.Combine(folder, name);

    static (int, int) ValuesIn(Store store) => (store.Get<Counter>("a").Value, store.Get<Counter>("roles/5/b").Value);

    static void Save(Store store, int value)
    {
        (store.Get<Counter>("a").Value, store.Get<Counter>("roles/5/b").Value) = (value, value);
        store.Save();
    }

    [Fact]
    public void Several_documents_change_together_or_not_at_all()
    {
        using (var store = new Store(folder))
        {
            Save(store, 1);
            Servers.BlockSaving(store.Database, raw.SQLITE_FULL, document: "roles/5/b");
            Assert.True(SafeFile.IsDiskFull(Assert.ThrowsAny<IOException>(() => Save(store, 2))));
            store.Undo();
            Assert.Equal((1, 1), ValuesIn(store));
        }
        using var later = new Store(folder);
        Assert.Equal((1, 1), ValuesIn(later));
    }

    /// <summary>SQLite only marks the place of a deleted document as free. Players who delete their captain expect that nothing stays.</summary>
    [Fact]
    public void Erased_document_leaves_nothing_in_the_files()
    {
        using (var store = new Store(folder))
        {
            Save(store, 1);
            store.Get<Dictionary<string, string>>("roles/6/talks")["text"] = string.Concat(Enumerable.Repeat("farewell ", 2000));
            store.Save();
            store.Erase(["roles/6/talks"]);
        }
        Assert.All(Directory.GetFiles(folder), static file => Assert.DoesNotContain("farewell", File.ReadAllText(file, Encoding.Latin1)));
        using var later = new Store(folder);
        Assert.Equal(((1, 1), false), (ValuesIn(later), later.WasRestored));
    }

    /// <summary>When a process is killed, its files stay as they are at this moment. The test copies these files instead of killing itself.</summary>
    [Fact]
    public void Killed_process_loses_nothing_that_was_saved()
    {
        using var store = new Store(FileOf("first"));
        for (var value = 1; value <= 3; value++)
        {
            Save(store, value);
            CopyFiles("first", $"copy{value}");
            using var next = new Store(FileOf($"copy{value}"));
            Assert.Equal(((value, value), false), (ValuesIn(next), next.WasRestored));
        }
    }

    /// <summary>
    /// The player has used two computers, and copies the saved game from one to the other. On both, the game may have been killed, on the first one in
    /// the middle of a change. The result must not be a mixture, not even if the copied game is damaged later.
    /// </summary>
    [Theory]
    [InlineData("*", false)]
    [InlineData("*", true)]
    [InlineData("game.db", false)]
    [InlineData("game.db", true)]
    public void Copied_game_replaces_the_own_one_completely(string files, bool isKilled)
    {
        using (var own = new Store(FileOf("own"), survivesPowerCuts: false))
        {
            for (var value = 1; value <= 3; value++) Save(own, value);
            Servers.Execute(own.Database, "BEGIN; DELETE FROM documents");
            CopyFiles("own", "copy");
            Servers.Execute(own.Database, "ROLLBACK");
        }
        using (var other = new Store(FileOf("other")))
        {
            Save(other, 7);
            if (isKilled) CopyFiles("other", "copy", files);
        }
        if (!isKilled) CopyFiles("other", "copy", files);
        using (var store = new Store(FileOf("copy")))
        {
            Assert.Equal(((7, 7), false), (ValuesIn(store), store.WasRestored));
            Save(store, 8);
            CopyFiles("copy", "damaged", "game.backup.db");
        }
        using var restored = new Store(FileOf("damaged"));
        Assert.Equal(((8, 8), true), (ValuesIn(restored), restored.WasRestored));
    }

    /// <summary>
    /// The player continues on a second computer while the game on the first one is still running. A cloud service then replaces the file. The game
    /// must not become a mixture of both.
    /// </summary>
    [Fact]
    public void Game_from_another_computer_replaces_the_own_one_completely()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows does not replace open files.");
        using (var first = new Store(FileOf("first")))
        {
            Save(first, 1);
            using (var second = new Store(FileOf("second"))) Save(second, 7);
            File.Move(FileOf("second/game.db"), FileOf("first/game.db"), overwrite: true);
            Save(first, 2);
        }
        using var later = new Store(FileOf("first"));
        Assert.Equal(((7, 7), false), (ValuesIn(later), later.WasRestored));
    }

    [Fact]
    public void File_that_was_damaged_while_it_was_open_is_restored_without_loss()
    {
        using (var store = new Store(folder))
        {
            Save(store, 1);
            Save(store, 2);
            using var file = new FileStream(FileOf("game.db"), FileMode.Open, FileAccess.Write, FileShare.ReadWrite);
            file.Write(new byte[file.Length]);
        }
        using var later = new Store(folder);
        Assert.Equal(((2, 2), true), (ValuesIn(later), later.WasRestored));
    }

    [Fact]
    public void File_that_was_deleted_while_it_was_open_is_restored_without_loss_even_after_a_crash()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows does not delete open files.");
        using var store = new Store(FileOf("first"));
        Save(store, 1);
        File.Delete(FileOf("first/game.db"));
        Save(store, 2);
        CopyFiles("first", "copy");
        using var later = new Store(FileOf("copy"));
        Assert.Equal(((2, 2), true), (ValuesIn(later), later.WasRestored));
    }

    /// <summary>The player must learn that progress may be missing, even if the game is closed while its servers start.</summary>
    [Fact]
    public void Restored_game_is_reported_until_something_is_saved()
    {
        using (var store = new Store(folder)) Save(store, 1);
        File.Delete(FileOf("game.db"));
        for (var start = 1; start <= 2; start++)
        {
            using var interrupted = new Store(folder);
            Assert.Equal(((1, 1), true), (ValuesIn(interrupted), interrupted.WasRestored));
        }
        using (var store = new Store(folder)) Save(store, 2);
        using var later = new Store(folder);
        Assert.Equal(((2, 2), false), (ValuesIn(later), later.WasRestored));
    }

    /// <summary>The first change after a repair concerns only one document, and then the process is killed.</summary>
    [Fact]
    public void Restored_game_is_saved_completely_with_the_first_change()
    {
        using (var store = new Store(FileOf("first"))) Save(store, 1);
        File.Delete(FileOf("first/game.db"));
        using var restored = new Store(FileOf("first"));
        restored.Get<Counter>("a").Value = 2;
        restored.Save();
        CopyFiles("first", "killed");
        using var later = new Store(FileOf("killed"));
        Assert.Equal(((2, 1), false), (ValuesIn(later), later.WasRestored));
    }

    /// <summary>An incomplete copy may end in the middle of a long document.</summary>
    [Fact]
    public void Database_without_its_end_is_restored()
    {
        var text = new byte[50_000];
        text.AsSpan().Fill((byte)' ');
        using (var store = new Store(folder)) store.Database.Write(new Dictionary<string, byte[]?> { ["a"] = text });
        using (var file = File.OpenWrite(FileOf("game.db"))) file.SetLength(file.Length - 1000);
        using var later = new Store(folder);
        Assert.Equal((text.Length, true), (later.Database.Documents["a"].Length, later.WasRestored));
    }

    /// <summary>
    /// The database may be a link to a file on another disk. Its journal is on that disk, too. If the servers were killed just before the end of a
    /// change, the change must not be undone later, since they have already used it.
    /// </summary>
    [Fact]
    public void Linked_database_keeps_a_change_that_was_complete_when_the_servers_were_killed()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Creating symbolic links on Windows needs special permissions.");
        Directory.CreateDirectory(FileOf("stick"));
        using (var first = new Store(FileOf("first"), survivesPowerCuts: false))
        {
            Save(first, 1);
            Servers.Execute(first.Database, "BEGIN; DELETE FROM documents");
            File.Copy(FileOf("first/game.db-journal"), FileOf("stick/game.db-journal"));
            Servers.Execute(first.Database, "ROLLBACK");
            Save(first, 2);
            File.Copy(FileOf("first/game.db"), FileOf("stick/game.db"));
        }
        Directory.CreateDirectory(FileOf("next"));
        File.CreateSymbolicLink(FileOf("next/game.db"), FileOf("stick/game.db"));
        for (var start = 1; start <= 2; start++)
        {
            using var store = new Store(FileOf("next"));
            Assert.Equal(((2, 2), false), (ValuesIn(store), store.WasRestored));
        }
    }

    /// <summary>
    /// Specialists may still be able to read a part of the files. The first start fails, so that the player learns about the damage before a new game
    /// begins.
    /// </summary>
    [Fact]
    public void Damaged_files_are_kept_if_the_backup_is_damaged_too()
    {
        string[] files = ["game.db", "game.backup.db"];
        foreach (var file in files) File.WriteAllText(FileOf(file), file);
        Assert.Throws<SavedGameLostException>(() => new Store(folder));
        using (var store = new Store(folder)) Save(store, 1);
        Assert.Equal(files, files.Select(file => File.ReadAllText(FileOf(file + ".aside1"))));
    }

    /// <summary>Disk repair programs sometimes leave a folder in place of a file.</summary>
    [Fact]
    public void Folder_in_place_of_the_journal_is_moved_aside()
    {
        using (var store = new Store(folder)) Save(store, 1);
        File.Delete(FileOf("game.db-journal"));
        Directory.CreateDirectory(FileOf("game.db-journal/found"));
        using var later = new Store(folder);
        Assert.Equal(((1, 1), false), (ValuesIn(later), later.WasRestored));
    }

    [Fact]
    public void Two_processes_cannot_use_the_same_folder()
    {
        using (var first = new Store(folder))
        {
            Save(first, 1);
            Assert.True(SafeFile.IsInUse(Assert.ThrowsAny<IOException>(() => new Store(folder))));
            Assert.True(File.Exists(FileOf("game.db-journal")), "the second process has deleted the file with which the first one undoes an interrupted change");
            Save(first, 2);
        }
        using var second = new Store(folder);
        Assert.Equal(((2, 2), false), (ValuesIn(second), second.WasRestored));
    }

    [Fact]
    public void Failed_backup_is_logged()
    {
        Directory.CreateDirectory(FileOf("game.backup.db.new/folder"));
        List<string> log = [];
        using (var store = new Store(folder, log: log.Add)) Save(store, 1);
        Assert.Contains(log, static line => line.Contains("game.backup.db"));
        using var later = new Store(folder);
        Assert.Equal((1, 1), ValuesIn(later));
    }

    [Fact]
    public void Too_long_path_is_not_reported_as_a_denied_access()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "The limit on Windows depends on its settings.");
        var path = FileOf(string.Join('/', Enumerable.Repeat(new string('x', 100), 5)));
        Assert.Throws<PathTooLongException>(() => new Store(path));
    }

    [Fact]
    public void Only_this_user_can_read_the_files()
    {
        // On Windows, the folder inherits the permissions of the player's own folder.
        if (OperatingSystem.IsWindows()) return;
        using var store = new Store(FileOf("state"));
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(FileOf("state")));
    }

    /// <summary>Two versions of the game may share a folder.</summary>
    [Fact]
    public void Older_version_keeps_data_of_a_newer_one()
    {
        using var older = new Store(folder);
        older.Database.Write(new Dictionary<string, byte[]?> { ["a"] = """{"Value":1,"Stars":[3],"Rows":[{"Value":5,"Name":"new"}]}"""u8.ToArray() });
        older.Get<Row>("a").Value = 2;
        older.Get<Row>("a").Rows.Add(new Row { Value = 6 });
        older.Save();
        Assert.Equal("""{"Value":2,"Rows":[{"Value":5,"Rows":[],"Name":"new"},{"Value":6,"Rows":[]}],"Stars":[3]}""", Encoding.UTF8.GetString(older.Database.Documents["a"]));
    }

    /// <summary>A saved game may be on a memory stick that is not connected at the moment. A new game must not take its place.</summary>
    [Theory]
    [InlineData("game.db")]
    [InlineData("roles")]
    public void Disconnected_disk_loses_no_data(string link)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Creating symbolic links on Windows needs special permissions.");
        File.WriteAllText(FileOf("registry.json"), "{}");
        File.CreateSymbolicLink(FileOf(link), FileOf("stick/game"));
        Assert.ThrowsAny<IOException>(() => new Store(folder));
        Assert.NotNull(new FileInfo(FileOf(link)).LinkTarget);
    }

    /// <summary>
    /// The player has started this version once before copying the files of an earlier one from another computer. The earlier version may be used
    /// again later, and then starts a new game.
    /// </summary>
    [Fact]
    public void Files_of_an_earlier_version_are_taken_over_once()
    {
        using (var empty = new Store(folder))
        {
            empty.Get<Counter>("other").Value = 9;
            empty.Save();
        }
        Directory.CreateDirectory(FileOf("roles/5"));
        File.WriteAllText(FileOf("a.json"), Text(1));
        File.WriteAllText(FileOf("roles/5/b.json"), "{oh");
        File.WriteAllText(FileOf("roles/5/b.json.former"), Text(2));
        using (var store = new Store(folder))
        {
            Assert.Equal(((1, 2), true), (ValuesIn(store), store.WasRestored));
            Assert.Equal(["a", "roles/5/b"], store.FindNames(""));
            Save(store, 3);
        }
        Assert.Equal(Text(1), File.ReadAllText(FileOf("old-files/a.json")));
        File.WriteAllText(FileOf("a.json"), Text(7));
        using var later = new Store(folder);
        Assert.Equal(((3, 3), false), (ValuesIn(later), later.WasRestored));
    }

    /// <summary>
    /// The player has copied the files of an earlier version over a newer game, or has used the earlier version again. The first start fails, so that the
    /// player can choose a game.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 7)]
    public void Player_can_choose_between_two_games_in_the_same_folder(bool keepsNewer, int expected)
    {
        using (var newer = new Store(folder)) Save(newer, 1);
        CopyOlderGame();
        Assert.Throws<SecondGameException>(() => new Store(folder));
        if (!keepsNewer) foreach (var file in Directory.GetFiles(folder, "game.*db")) File.Delete(file);
        using (var store = new Store(folder)) Assert.Equal(((expected, expected), keepsNewer ? Store.SecondGameNotice : null), (ValuesIn(store), store.Notice));
        Assert.Equal(Text(7), File.ReadAllText(FileOf("old-files/accounts/wren.json")));
        using var later = new Store(folder);
        Assert.Null(later.Notice);
    }

    [Fact]
    public void Player_who_has_removed_a_second_game_can_choose_again_later()
    {
        using (var newer = new Store(folder)) Save(newer, 1);
        for (var time = 1; time <= 2; time++)
        {
            CopyOlderGame();
            Assert.Throws<SecondGameException>(() => new Store(folder));
            foreach (var part in (string[])["accounts", "roles"]) Directory.Delete(FileOf(part), recursive: true);
            File.Delete(FileOf("a.json"));
            using var store = new Store(folder);
            Assert.Null(store.Notice);
        }
    }

    void CopyOlderGame()
    {
        Directory.CreateDirectory(FileOf("accounts"));
        Directory.CreateDirectory(FileOf("roles/5"));
        foreach (var file in (string[])["a.json", "roles/5/b.json", "accounts/wren.json"]) File.WriteAllText(FileOf(file), Text(7));
    }

    /// <summary>
    /// An earlier version wrote all changes to a journal before it changed the files. It deleted the journal afterwards, but a backup or a cloud
    /// service may have brought it back.
    /// </summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(5, 5)]
    public void Interrupted_save_of_an_earlier_version_is_completed_unless_it_is_old(int saved, int expected)
    {
        File.WriteAllText(FileOf("a.json"), Text(saved));
        var replaced = JsonSerializer.SerializeToUtf8Bytes(new Dictionary<string, byte[]> { ["a"] = SHA256.HashData(Encoding.UTF8.GetBytes(Text(1))) });
        var journal = new Dictionary<string, byte[]> { ["a"] = Encoding.UTF8.GetBytes(Text(2)), ["journal-replaced"] = replaced };
        File.WriteAllBytes(FileOf("journal.json"), JsonSerializer.SerializeToUtf8Bytes(journal));
        using var store = new Store(folder);
        Assert.Equal(expected, store.Get<Counter>("a").Value);
        Assert.Equal(["a"], store.FindNames(""));
    }

    void CopyFiles(string from, string to, string pattern = "*")
    {
        Directory.CreateDirectory(FileOf(to));
        foreach (var file in Directory.GetFiles(FileOf(from), pattern)) File.Copy(file, Path.Combine(FileOf(to), Path.GetFileName(file)), overwrite: true);
    }

    static string Text(int value) => $$"""{"Value":{{value}}}""";

    public void Dispose() => Directory.Delete(folder, recursive: true);

    public sealed class Row
    {
        public int Value;
        public List<Row> Rows = [];
    }

    public sealed class Counter
    {
        public int Value;
    }
}
