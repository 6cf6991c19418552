namespace Renderer.Tests;

public sealed class ScreenshotTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("pictures").FullName;

    [Fact]
    public void Folder_is_not_renamed_to_make_way_for_a_picture()
    {
        Assert.Contains(folder, Assert.Throws<IOException>(() => Screenshot.Save(folder)).Message);
        Assert.True(Directory.Exists(folder));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
