namespace Engine.Tests;

public sealed class SafeFileTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("safe").FullName;

    string Place => Path.Combine(folder, "inner/place");

    void Write(string text, bool isPrivate = false) => SafeFile.Write(Place, file => file.Write(System.Text.Encoding.UTF8.GetBytes(text)), keepsPrevious: true, isPrivate);

    string[] Names => [.. Directory.GetFileSystemEntries(Path.GetDirectoryName(Place)!).Select(static entry => Path.GetFileName(entry)).Order(StringComparer.Ordinal)];

    [Fact]
    public void Second_copy_exists_from_the_start_and_becomes_the_previous_version()
    {
        Write("first");
        Assert.Equal("first", File.ReadAllText(Place + SafeFile.PreviousEnding));
        Write("second");
        Write("third");
        Assert.Equal(("third", "second"), (File.ReadAllText(Place), File.ReadAllText(Place + SafeFile.PreviousEnding)));
        Assert.Equal(["place", "place.former"], Names);
    }

    [Fact]
    public void Failed_write_leaves_the_file_and_nothing_else()
    {
        Write("first");
        Assert.Throws<InvalidDataException>(() => SafeFile.Write(Place, static file =>
        {
            file.WriteByte(1);
            throw new InvalidDataException();
        }));
        Assert.Equal("first", File.ReadAllText(Place));
        Assert.Equal(["place", "place.former"], Names);
    }

    [Fact]
    public void Folder_in_place_of_a_file_is_renamed()
    {
        Directory.CreateDirectory(Path.Combine(Place, "lost+found"));
        Write("first");
        Assert.Equal("first", File.ReadAllText(Place));
        Assert.Contains("place.aside1", Names);
    }

    [Fact]
    public void Private_file_is_readable_by_its_owner_only()
    {
        Write("secret", isPrivate: true);
        foreach (var file in (string[])[Place, Place + SafeFile.PreviousEnding])
            if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void Denied_access_is_reported_as_an_IO_exception()
    {
        Directory.CreateDirectory(Place);
        Assert.True(SafeFile.IsAccessDenied(Assert.Throws<IOException>(() => SafeFile.Run(() => File.ReadAllText(Place)))));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
