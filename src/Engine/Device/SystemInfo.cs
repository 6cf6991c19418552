namespace Engine;

/// <summary>What the machine is. The window fills in what concerns graphics.</summary>
public static class SystemInfo
{
    const string DeviceKey = "device_id";

    public static string DeviceName => Environment.MachineName;

    /// <summary>Megabytes of memory that the program may use.</summary>
    public static int MemorySize => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public static string GraphicsType { get; set; } = "none";
    public static string GraphicsName { get; set; } = "none";
    public static int GraphicsMemory { get; set; }

    /// <summary>Names this installation: made at its first use and kept, telling nothing about the machine.</summary>
    public static string DeviceId
    {
        get
        {
            if (Preferences.Has(DeviceKey)) return Preferences.GetString(DeviceKey);
            var made = Guid.NewGuid().ToString("N");
            Preferences.SetString(DeviceKey, made);
            Preferences.Save();
            return made;
        }
    }
}
