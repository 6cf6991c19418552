using System.Reflection;
using System.Text.Json;

namespace Client.Tests.Login;

static class ServerListFixture
{
    public static string Text(params (string Area, int Count)[] areas)
    {
        var id = 0;
        return JsonSerializer.Serialize(new
        {
            server = areas.Select((area, i) => new
            {
                groupname = area.Area,
                index = i + 1,
                serverlist = Enumerable.Range(1, area.Count).Select(number => new
                {
                    platform = "", domain = "127.0.0.1", server = $"s{++id}", servername = $"{area.Area} {number}", uniqueserverid = id,
                    state = number % 5 == 0 ? 2 : number % 2 == 0 ? 1 : 4, maintained_str = "", game_port = "80",
                }),
            }),
        });
    }

    public static void Install() => typeof(ServerListManager).GetField("m_data", BindingFlags.NonPublic | BindingFlags.Instance)!
        .SetValue(ServerListManager.Instance, ServerListData.Parse(Text(("Northern Lights", 3), ("Salt Flats", 4), ("Old Forest", 6), ("Highlands", 8), ("Harbour", 14))));
}
