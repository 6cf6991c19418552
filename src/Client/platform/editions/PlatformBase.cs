namespace Client;

/// <summary>A publisher's edition of the game. The base is one without a publisher: ready at once, and every key is the game's.</summary>
public abstract class PlatformBase : WoxComponent
{
    public abstract PlatformChannelType ChannelType { get; }

    /// <summary>The edition has finished its own set-up.</summary>
    public virtual bool IsInit => true;

    /// <summary>Whether the game is to handle the back key itself.</summary>
    public virtual bool exitgame_hook() => true;

    /// <summary>The player's level has been told, higher or not.</summary>
    public virtual void levelup(int before, int now) { }
}
