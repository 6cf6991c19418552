namespace Shared;

public static class ChargeRules
{
    /// <summary>Whether products with a gold price are sold for gold in the given edition. All other editions take money for every product.</summary>
    public static bool PaysWithGold(PlatformChannelType edition) => edition is PlatformChannelType.Marl or PlatformChannelType.Test;
}
