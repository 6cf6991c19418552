using System.Net;

namespace StandIn.Tests;

public sealed class ContentTests
{
    static readonly HttpClient web = new();

    [Fact]
    public async Task Clients_find_the_version_the_list_and_the_files_and_nothing_else()
    {
        await using var servers = await Servers.Start();
        var address = servers.Host.Ports.WebAddress;
        Assert.Equal(address, await web.GetStringAsync(address + "/content/address"));
        Assert.Equal("version=1.0.0;content=7", await web.GetStringAsync(address + "/content/version?type=&build=1.0.0"));
        Assert.Contains("data/tables.bundle", await web.GetStringAsync(address + "/cdn/7/files.json"));

        // An interrupted download goes on where it stopped.
        var whole = await web.GetByteArrayAsync(address + "/cdn/d1/data/tables.bundle");
        using var rest = new HttpRequestMessage(HttpMethod.Get, address + "/cdn/d1/data/tables.bundle") { Headers = { Range = new(10, null) } };
        using var answer = await web.SendAsync(rest);
        Assert.Equal((HttpStatusCode.PartialContent, whole.Length - 10), (answer.StatusCode, (await answer.Content.ReadAsByteArrayAsync()).Length));

        foreach (var path in new[] { "8/files.json", "..%2Fstate%2Fsecrets.json", "%2Fetc%2Fpasswd", "", "7" })
        {
            using var refused = await web.GetAsync($"{address}/cdn/{path}");
            Assert.Equal(HttpStatusCode.NotFound, refused.StatusCode);
        }
    }

    [Theory]
    [InlineData("10001", HttpStatusCode.OK, 1)]
    [InlineData("../../10001", HttpStatusCode.NotFound, 0)]
    public async Task Log_files_of_clients_are_kept(string role, HttpStatusCode status, int kept)
    {
        await using var servers = await Servers.Start();
        using var form = new MultipartFormDataContent { { new StringContent(role), "roleid" }, { new ByteArrayContent([1, 2, 3]), "data", "log.zip" } };
        using var answer = await web.PostAsync(servers.Host.Ports.WebAddress + "/log", form);
        Assert.Equal(status, answer.StatusCode);
        var logs = new DirectoryInfo(Path.Combine(servers.Folder, "logs"));
        Assert.Equal(kept, logs.Exists ? logs.GetFiles().Length : 0);
    }
}
