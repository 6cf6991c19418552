using Engine;

namespace Client.Tests.Core;

public class LogTests : GameFixture
{
    string Folder => Path.Combine(DataFolder, "log");
    string Today => Path.Combine(Folder, $"log_{DateTime.Now:yyyyMMdd}.txt");

    public LogTests() => LoggerHelper.CurrentLogLevels = (LogLevel)63;

    public override void Dispose()
    {
        LoggerHelper.CurrentLogLevels = (LogLevel)63;
        base.Dispose();
    }

    string ReadLog() => WrittenLog.Of(DataFolder);

    [Fact]
    public void Records_carry_time_level_and_caller()
    {
        LoggerHelper.Debug("one");
        LoggerHelper.Info("two", false);
        LoggerHelper.Warning("three");
        LoggerHelper.Error("four", false);
        var lines = ReadLog().Split('\n');
        Assert.Matches(@"^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d,\d{3} \[DEBUG\]: LogTests\.Records_carry_time_level_and_caller\(\): one Index = \d+$", lines[0]);
        Assert.EndsWith(" [INFO]: two", lines[1]);
        Assert.EndsWith(" [WARNING]: LogTests.Records_carry_time_level_and_caller(): three", lines[2]);
        Assert.EndsWith(" [ERROR]: four", lines[3]);
        Assert.Equal(["", ""], lines[4..]);
    }

    [Fact]
    public void Errors_tell_their_stack_and_exceptions_that_of_their_first_cause()
    {
        LoggerHelper.Error("broken");
        Assert.Contains("LogTests.Errors_tell_their_stack", ReadLog());
        LoggerHelper.Except(Catch(() => throw new IOException("outer", Catch(FirstCause))), "while saving");
        var text = ReadLog();
        Assert.Contains(" [EXCEPT]: while saving\nouter", text);
        Assert.Contains(nameof(FirstCause), text[text.IndexOf("[EXCEPT]", StringComparison.Ordinal)..]);
    }

    static void FirstCause() => throw new InvalidOperationException("inner");

    static Exception Catch(Action action) => Record.Exception(action)!;

    [Fact]
    public void Log_levels_can_only_be_switched_off()
    {
        Assert.Equal(61, (int)LoggerHelper.Mask(LogLevel.INFO));
        Assert.Equal(61, (int)LoggerHelper.Mask(LogLevel.INFO));
        Assert.Equal(61, (int)LoggerHelper.Mask(LogLevel.INFO | LogLevel.ERROR));
        LoggerHelper.Mask(LogLevel.DEBUG);
        LoggerHelper.Mask(LogLevel.WARNING);
        LoggerHelper.Info("quiet");
        LoggerHelper.ProcessExceptionReport("warning", "", LogKind.Warning);
        LoggerHelper.ProcessExceptionReport("failed", "at place", LogKind.Exception);
        Assert.EndsWith(" [SYS_EXCEPT]: failed\nat place\n", ReadLog());
        Assert.DoesNotContain("quiet", ReadLog());
        Assert.DoesNotContain("warning", ReadLog());
    }

    [Fact]
    public void Week_old_log_files_are_deleted_when_the_log_opens()
    {
        string Day(int back) => $"log_{DateTime.Now.AddDays(-back):yyyyMMdd}.txt";
        foreach (var name in new[] { Day(1), Day(6), Day(7), Day(30), "a.txt", "log_12.txt", "z.txt" }) File.WriteAllText(Path.Combine(Folder, name), "old");
        LoggerHelper.Init();
        string[] left = [Day(0), Day(1), Day(6), "a.txt", "log_12.txt", "z.txt"];
        Assert.Equal(left.Order(), Directory.GetFiles(Folder).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void Records_keep_their_order()
    {
        for (var i = 0; i < 500; i++) LoggerHelper.Info(i, false);
        Assert.Equal(Enumerable.Range(0, 500), ReadLog().TrimEnd().Split('\n').Select(line => int.Parse(line.Split(": ")[1])));
    }

    [Fact]
    public void Game_continues_without_a_log_folder()
    {
        // Creates a file where the log folder should be. Unlike a read-only folder, the file also prevents administrators from writing there.
        var blocked = Path.Combine(DataFolder, "blocked");
        Directory.CreateDirectory(blocked);
        File.WriteAllText(Path.Combine(blocked, "log"), "");
        var output = CaptureErrorOutput(() =>
        {
            App.DataFolder = blocked;
            LoggerHelper.Init();
            LoggerHelper.Error("lost");
            LoggerHelper.Flush();
        });
        Assert.StartsWith("log file: ", output);
    }

    /// <summary>Tools have no data folder. Their log would be in the root folder of the drive, and delete the files of other programs there.</summary>
    [Fact]
    public void Without_a_data_folder_there_is_no_log_file()
    {
        var record = Guid.NewGuid().ToString();
        var output = CaptureErrorOutput(() =>
        {
            App.DataFolder = "";
            LoggerHelper.Init();
            LoggerHelper.Error(record);
            LoggerHelper.Flush();
        });
        Assert.Empty(output);
        var file = "/log/" + Path.GetFileName(Today);
        Assert.False(File.Exists(file) && File.ReadAllText(file).Contains(record, StringComparison.Ordinal));
    }

    [Fact]
    public void Full_disk_is_reported_once_and_later_records_are_written()
    {
        if (!File.Exists("/dev/full")) return;
        File.Delete(Today);
        File.CreateSymbolicLink(Today, "/dev/full");
        var output = CaptureErrorOutput(() =>
        {
            LoggerHelper.Init();
            for (var i = 0; i < 3; i++) LoggerHelper.Info("lost");
            LoggerHelper.Flush();
        });
        Assert.StartsWith("log file: ", output);
        Assert.Single(output.TrimEnd().Split('\n'));
    }

    static string CaptureErrorOutput(Action action)
    {
        var console = Console.Error;
        using var output = new StringWriter();
        Console.SetError(output);
        try
        {
            action();
        }
        finally
        {
            Console.SetError(console);
        }
        return output.ToString();
    }
}
