namespace Proto;

public delegate Iproto ObtainFunction(string name);

public static partial class TablesConfig
{
    public static string inputPath = "Assets/DataRes";
    public static string outputPath = "Assets/PavResources/GameData/";
    public static string tempPath = "";

    /// <summary>Whether a client in this process has loaded its tables.</summary>
    public static Func<bool> HasClient = static () => false;

    /// <summary>Returns a loaded table by its name. GameProtoManager sets this function.</summary>
    public static ObtainFunction getTable = name => throw new InvalidOperationException($"The table {name} was requested before the tables were loaded");
}
