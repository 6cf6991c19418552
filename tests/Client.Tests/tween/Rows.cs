namespace Client.Tests.Motion;

/// <summary>Table rows for texts with icons and emoticons.</summary>
static class Rows
{
    public const string Emoticons = """{"#3":{}}""";

    public static string Resources(params (int Id, string Icon)[] icons) => "{" + string.Join(',', icons.Select(r =>
        $$"""
        "{{r.Id}}":{"name":"","des":"","icon":"{{r.Icon}}","smallicon":"{{r.Icon}}","quality":1,"oncemaxcount":0,"showinbag":0,"buyresstr":""}
        """)) + "}";
}
