using System.IO.Pipes;
using Engine;

namespace Client.Tests.Core;

/// <summary>Tests the game on disks that do not support everything: network drives, USB sticks and full disks.</summary>
public sealed class LimitedDiskTests : GameFixture
{
    [Fact]
    public void Folder_lock_works_where_permissions_cannot_be_set()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "This test needs /proc/self/comm, which only Linux has.");
        File.CreateSymbolicLink(DataFolder + "/lock", "/proc/self/comm");
        FolderLock.Acquire(DataFolder, "lock", TimeSpan.Zero).Dispose();
    }

    [Fact]
    public void Unknown_free_space_counts_as_enough() => Assert.True(FileUtils.isSpaceEnough(DataFolder + "/none/at/all", 1000));

    [Fact]
    public void Unwritable_log_file_does_not_stop_the_game()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "This test needs /proc/self/uid_map, which only Linux has.");
        Directory.CreateDirectory(DataFolder + "/log");
        var file = DataFolder + "/log/" + $"log_{DateTime.Now:yyyyMMdd}.txt";
        LoggerHelper.Flush();
        File.Delete(file);
        File.CreateSymbolicLink(file, "/proc/self/uid_map");
        using var writer = new LogWriter();
        writer.WriteLog("a line");
        writer.Flush();
    }

    [Fact]
    public void Console_output_without_space_does_not_stop_the_program()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "This test needs /dev/full, which only Linux has.");
        using var full = new SafeConsoleWriter(new StreamWriter("/dev/full") { AutoFlush = true });
        full.WriteLine("a line");
        full.Write("{0} more", 1);
        var output = new StringWriter();
        new SafeConsoleWriter(output).WriteLine("a line");
        Assert.Equal("a line" + Environment.NewLine, output.ToString());
    }

    [Fact]
    public void Blocked_terminal_does_not_block_the_program()
    {
        using var terminal = new AnonymousPipeServerStream(PipeDirection.Out);
        using var deaf = new AnonymousPipeClientStream(PipeDirection.In, terminal.ClientSafePipeHandle);
        var writer = new SafeConsoleWriter(new StreamWriter(terminal) { AutoFlush = true });
        var program = new Thread(() =>
        {
            for (var line = 0; line < 100; line++) writer.WriteLine(new string('x', 100_000));
        }) { IsBackground = true };
        program.Start();
        Assert.True(program.Join(TimeSpan.FromSeconds(20)), "the program did not finish while its terminal was blocked");
    }
}
