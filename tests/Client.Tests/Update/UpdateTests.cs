/*
 * Installs version 10 and takes it to 11 and 12, comparing the files on disk and the requests the
 * server received after each start.
 */
using Engine;

namespace Client.Tests.Update;

public class UpdateTests : UpdateFixture
{
    [Fact]
    public void Only_what_is_new_and_needed_comes_at_the_start()
    {
        Bring("10", ("bundle.json+", "old"), ("ui/own", "own"));
        // The plus marks what is needed at the start, so ui/later is left out.
        Server.Publish("11", ("bundle.json+", "new"), ("ui/own", "own"), ("ui/first+", "first"), ("ui/later", "later"));
        Update();
        Assert.Equal("bundle.json=new ui/first=first ui/own=own", Content);
        Assert.Equal(["/version", "/11/files.json"], Server.Asked[..2]);
        // Version, file list and two files; ui/own is unchanged and not asked for.
        Assert.Equal(4, Server.Asked.Count);

        StartAgain();
        Assert.Equal(["/version"], Server.Asked);

        Server.Publish("12", ("bundle.json+", "new"), ("ui/first+", "changed"), ("ui/later", "changed too"));
        StartAgain();
        // Version 12 no longer lists ui/own, so it is removed.
        Assert.Equal("bundle.json=new ui/first=changed", Content);
        Assert.Equal(3, Server.Asked.Count);
        Assert.Equal("1.0.0.12", Manager.GetCurLocalVersionShow());
        Assert.False(Directory.Exists(StagedContent.Folder));
        Assert.Equal([], Errors);
    }
}
