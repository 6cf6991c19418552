using System.Globalization;
using System.Text.Json.Nodes;

namespace Client;

/// <summary>A piece of news, as the web service writes it.</summary>
public sealed class NoticeVo
{
    const string DateFormat = "yyyy-MM-dd";

    public int id;
    public string title = "";
    public string context = "";
    /// <summary>A plain date as the language writes it, else as it came.</summary>
    public string showtime = "";
    /// <summary>Empty without a picture.</summary>
    public string bannerurl = "";

    public bool GetHadBanner() => !string.IsNullOrEmpty(bannerurl);

    /// <exception cref="FormatException">It is not complete.</exception>
    internal static NoticeVo Read(JsonNode? reply) => new()
    {
        id = int.Parse(Part(reply, "id"), CultureInfo.InvariantCulture),
        title = Part(reply, "caption"), context = Part(reply, "contents"), showtime = Shown(Part(reply, "date")), bannerurl = WebPicture(Part(reply, "banner")),
    };

    static string Shown(string date) =>
        DateTime.TryParseExact(date, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? Locale.Date(day, DateFormat) : date;

    static string Part(JsonNode? reply, string name) => (reply as JsonObject)?[name]?.ToString() ?? throw new FormatException($"news without \"{name}\"");

    /// <summary>A picture comes from the web, and from nowhere on this device.</summary>
    static string WebPicture(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps) ? address : "";
}
