using System.Runtime.InteropServices;
using Packer;

namespace Client.Tests.Assets;

/// <summary>Players' systems are older than those on which libraries are made.</summary>
public sealed class OlderLinuxTests : IDisposable
{
    const int FindAllNow = 2;

    readonly string folder = Directory.CreateTempSubdirectory("older-linux").FullName;

    [Fact]
    public void A_published_library_starts_on_a_system_of_2018_and_on_this_one()
    {
        var libraries = Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "runtimes/linux-x64/native"), "*.so");
        Assert.Contains(libraries, library => Path.GetFileName(library) == "libraylib.so");
        foreach (var library in libraries) File.Copy(library, Path.Combine(folder, Path.GetFileName(library)));

        OlderLinux.Accept(folder);

        var published = Directory.GetFiles(folder);
        Assert.All(published, library => Assert.All(OlderLinux.Demands(File.ReadAllBytes(library)), version => Assert.True(version <= new Version(2, 27), $"{library} needs {version}")));
        if (OperatingSystem.IsLinux()) Assert.All(published, library => Assert.True(Open(library, FindAllNow) != 0, $"{library} asks for a function that is not there"));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [DllImport("libdl.so.2", EntryPoint = "dlopen")]
    static extern nint Open(string file, int how);
}
