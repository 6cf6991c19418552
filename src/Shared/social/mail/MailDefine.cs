namespace Shared;

public enum MailType { SYSTEM = 1, GM = 2, GUILD = 3, PROPLE = 4 }

/// <summary>The recipient of a mail: the guild, or a single player.</summary>
public enum SENDMAILTYPE { GUIDL = 3, PEOPLE = 4 }

public static class MailDefine
{
    /// <summary>
    /// The number of days after which a mail is deleted, depending on its sender: the system, a game master, the guild or another player.
    /// </summary>
    public const int SYSTEMTIME = 10, GM = 10, GUILD = 3, PEOPLE = 3;

    public const int MaxLength = 200, MaxTitleLength = 20;

    /// <summary>
    /// The text keys of the senders' names for mails that were not sent by a player, indexed by the mail's type. Players cannot choose one of these
    /// names for themselves.
    /// </summary>
    public static readonly string[] SENDERS = ["MAIL_SYSTEM_STR", "MAIL_GMTYPE_STR", "MAIL_GUILD_STR"];

    public enum MailIsHadRead { UNREAD = 0, HADREAD = 1 }

    /// <summary>Keys of the values with which the client fills the placeholders in the server's mails.</summary>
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
