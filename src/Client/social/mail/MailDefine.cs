namespace Client;

public enum MailType { SYSTEM = 1, GM = 2, GUILD = 3, PROPLE = 4 }

/// <summary>Whom the player writes to: the guild, or somebody whose name he gives if the window does not know it.</summary>
public enum SENDMAILTYPE { GUIDL = 3, PEOPLE = 4 }

public static class MailDefine
{
    /// <summary>Days that a letter is kept.</summary>
    public const int SYSTEMTIME = 10, GM = 10, GUILD = 3, PEOPLE = 3;

    /// <summary>What stands in place of a player's name, by the type of the letter. No player may be called so.</summary>
    public static readonly string[] SENDERS = ["MAIL_SYSTEM_STR", "MAIL_GMTYPE_STR", "MAIL_GUILD_STR"];

    public enum MailIsHadRead { UNREAD = 0, HADREAD = 1 }

    /// <summary>What stands in the places of a text that the servers have built.</summary>
    public enum MailArgsKey
    {
        INTNUM = 3001,
        TIMEKEY = 3002,
        GUILDBATTLEPROTOKEY = 3003,
        ITEM_PROTOID = 3004,
        STRING = 5001,
        STRING_KEY = 5002,
    }
}
