using System.Text.Json;

namespace Proto;

/// <summary>Converts JSON values that the standard library has parsed. The rules are the same as in <see cref="JsonValueHelper"/>.</summary>
public static class JsonFieldHelper
{
    public static int ToInt(JsonElement json) => JsonValueHelper.ToInt(ToSlice(json));
    public static float ToFloat(JsonElement json) => JsonValueHelper.ToFloat(ToSlice(json));
    public static string ToString(JsonElement json) => JsonValueHelper.ToString(ToSlice(json));
    public static List<int> ToIntList(JsonElement json) => JsonValueHelper.ToIntList(ToSlice(json));
    public static List<float> ToFloatList(JsonElement json) => JsonValueHelper.ToFloatList(ToSlice(json));
    public static List<string> ToStringList(JsonElement json) => JsonValueHelper.ToStringList(ToSlice(json));
    public static List<IntegerList> ToIntListList(JsonElement json) => JsonValueHelper.ToIntListList(ToSlice(json));
    public static List<StringList> ToStringListList(JsonElement json) => JsonValueHelper.ToStringListList(ToSlice(json));
    public static Vector2 ToVector2(JsonElement json) => JsonValueHelper.ToVector2(ToSlice(json));

    static JsonSlice ToSlice(JsonElement json) => JsonSlice.Parse(json.GetRawText());
}
