namespace Client;

// The map and what opens over it.
public sealed partial class ExploreManager
{
    static void RegisterMapWindows()
    {
    }
}
