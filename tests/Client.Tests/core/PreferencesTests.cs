using Engine;

namespace Client.Tests.Core;

public class PreferencesTests : GameFixture
{
    string File => Path.Combine(DataFolder, "preferences.json");

    [Fact]
    public void Saved_values_keep_their_types()
    {
        Preferences.SetInt("int", 7);
        Preferences.SetFloat("float", 0.25f);
        Preferences.SetString("text", "häuser \"x\"");
        Preferences.SetInt("deleted", 1);
        Preferences.Delete("deleted");
        Assert.True(Preferences.Save());
        Preferences.Load();
        Assert.Equal((7, 0.25f, "häuser \"x\""), (Preferences.GetInt("int"), Preferences.GetFloat("float"), Preferences.GetString("text")));
        Assert.False(Preferences.Has("deleted"));
        Assert.Equal(5, Preferences.GetInt("text", 5));
    }

    [Fact]
    public void Crash_while_saving_keeps_the_previous_values()
    {
        Preferences.SetInt("kept", 1);
        Preferences.Save();
        // Simulates a crash while saving, which leaves half of the new file next to the old one.
        System.IO.File.WriteAllText(File + ".dtmp", "{ \"kept\": 2, \"ha");
        Preferences.Load();
        Assert.Equal(1, Preferences.GetInt("kept"));
        Preferences.SetInt("kept", 3);
        Assert.True(Preferences.Save());
        Preferences.Load();
        Assert.Equal(3, Preferences.GetInt("kept"));
    }

    [Fact]
    public void Damaged_file_is_renamed_with_one_error()
    {
        System.IO.File.WriteAllText(File, "{ \"volume\": ");
        Preferences.Load();
        Assert.Equal(4, Preferences.GetInt("volume", 4));
        Assert.Contains(File, Assert.Single(Errors));
        Assert.True(Preferences.Save());
        Assert.Equal("{ \"volume\": ", System.IO.File.ReadAllText(File + ".broken"));
    }

    [Theory]
    [InlineData("{ \"guest\": ")]
    [InlineData("null")]
    [InlineData("\0\0\0\0")]
    public void Damaged_file_is_replaced_by_the_previous_version(string damaged)
    {
        foreach (var visit in (int[])[1, 2])
        {
            Preferences.SetInt("visit", visit);
            Preferences.Store("guest", "visitor7");
        }
        System.IO.File.WriteAllText(File, damaged);
        Preferences.Load();
        Assert.Equal("visitor7", Preferences.GetString("guest"));
        Assert.Single(Errors);
    }

    /// <summary>Virus scanners may remove the preferences file, and backup programs may leave a folder in its place.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Missing_file_is_replaced_by_the_previous_version(bool isFolder)
    {
        foreach (var visit in (int[])[1, 2])
        {
            Preferences.SetInt("visit", visit);
            Preferences.Store("guest", "visitor7");
        }
        System.IO.File.Delete(File);
        if (isFolder) Directory.CreateDirectory(File);
        Preferences.Load();
        Assert.Equal("visitor7", Preferences.GetString("guest"));
        Preferences.Store("guest", "visitor8");
        Preferences.Load();
        Assert.Equal("visitor8", Preferences.GetString("guest"));
    }

    /// <summary>
    /// While the game starts, a backup program may lock the files, or a cloud drive may be unable to provide them. The preferences must not be lost.
    /// </summary>
    [Fact]
    public void Preferences_locked_at_one_start_are_restored_at_the_next()
    {
        foreach (var visit in (int[])[1, 2])
        {
            Preferences.SetInt("visit", visit);
            Preferences.Store("guest", "visitor7");
        }
        using (Hold(File))
        using (Hold(File + ".former"))
        {
            Preferences.Load();
            foreach (var visit in (int[])[3, 4])
            {
                Preferences.SetInt("visit", visit);
                Preferences.Save();
            }
        }
        Preferences.Load();
        Assert.Equal(("visitor7", 4), (Preferences.GetString("guest"), Preferences.GetInt("visit")));

        // Lets the game rename the file on Windows too.
        static FileStream Hold(string file) =>
            new(file, FileMode.Open, FileAccess.ReadWrite, OperatingSystem.IsWindows() ? FileShare.Delete : FileShare.None);
    }

    [Fact]
    public void Refused_save_is_reported_and_values_are_kept()
    {
        Directory.CreateDirectory(File + ".dtmp");
        Preferences.SetInt("kept", 1);
        Assert.False(Preferences.Save());
        Assert.Contains("cannot be saved", Assert.Single(Errors));
        Assert.Equal(1, Preferences.GetInt("kept"));
    }
}
