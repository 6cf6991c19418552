namespace Engine.Tests;

public sealed class SafeFileTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("safe").FullName;

    string TargetPath => Path.Combine(folder, "inner/place");

    void Write(string text, bool isPrivate = false) =>
        SafeFile.Write(TargetPath, file => file.Write(System.Text.Encoding.UTF8.GetBytes(text)), keepsPrevious: true, isPrivate);

    string[] FileNames =>
        [.. Directory.GetFileSystemEntries(Path.GetDirectoryName(TargetPath)!).Select(static entry => Path.GetFileName(entry)).Order(StringComparer.Ordinal)];

    [Fact]
    public void Second_copy_exists_from_the_start_and_becomes_the_previous_version()
    {
        Write("first");
        Assert.Equal("first", File.ReadAllText(TargetPath + SafeFile.PreviousSuffix));
        Write("second");
        Write("third");
        Assert.Equal(("third", "second"), (File.ReadAllText(TargetPath), File.ReadAllText(TargetPath + SafeFile.PreviousSuffix)));
        Assert.Equal(["place", "place.former"], FileNames);
    }

    [Fact]
    public void Failed_write_leaves_the_file_and_nothing_else()
    {
        Write("first");
        Assert.Throws<InvalidDataException>(() => SafeFile.Write(TargetPath, static file =>
        {
            file.WriteByte(1);
            throw new InvalidDataException();
        }));
        Assert.Equal("first", File.ReadAllText(TargetPath));
        Assert.Equal(["place", "place.former"], FileNames);
    }

    [Fact]
    public void Folder_in_place_of_a_file_is_renamed()
    {
        Directory.CreateDirectory(Path.Combine(TargetPath, "lost+found"));
        Write("first");
        Assert.Equal("first", File.ReadAllText(TargetPath));
        Assert.Contains("place.aside1", FileNames);
    }

    [Fact]
    public void Private_file_is_readable_by_its_owner_only()
    {
        Write("secret", isPrivate: true);
        foreach (var file in (string[])[TargetPath, TargetPath + SafeFile.PreviousSuffix])
            if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void Denied_access_is_reported_as_an_IO_exception()
    {
        Directory.CreateDirectory(TargetPath);
        Assert.True(SafeFile.IsAccessDenied(Assert.Throws<IOException>(() => SafeFile.Run(() => File.ReadAllText(TargetPath)))));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
