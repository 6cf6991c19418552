namespace Engine;

public static class SystemInfo
{
    const string DeviceKey = "device_id";

    public static string DeviceName => Environment.MachineName;

    /// <summary>The memory that the program can use, in megabytes.</summary>
    public static int MemorySize => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public static string GraphicsType { get; set; } = "none";
    public static string GraphicsName { get; set; } = "none";
    /// <summary>The graphics card's memory, in megabytes. 0 if unknown: OpenGL has no common way to ask for it.</summary>
    public static int GraphicsMemory { get; set; }

    /// <summary>A random ID for this installation, created on first use. It says nothing about the machine.</summary>
    public static string DeviceId
    {
        get
        {
            if (Preferences.Has(DeviceKey)) return Preferences.GetString(DeviceKey);
            var made = Guid.NewGuid().ToString("N");
            Preferences.Store(DeviceKey, made);
            return made;
        }
    }
}
