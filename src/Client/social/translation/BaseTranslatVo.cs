namespace Client;

public enum TranslatStatu
{
    NULL = 0,
    TRANSLATING = 1,
}

/// <summary>Where a translatable text stands.</summary>
public enum TranslatTipsType
{
    CHAT_CELL = 1,
    MAIL_CONTENT = 2,
}

/// <summary>A text of another player, shown as it was written or translated.</summary>
public class BaseTranslatVo
{
    /// <summary>The language in which it was written; 0 when nobody knows.</summary>
    public int language;
    public string key = "";

    public bool p_isShowTranslated;
    /// <summary>The text as it was written, while the translation is shown.</summary>
    public string oriContent = "";
    /// <summary>The text that is shown.</summary>
    public string content = "";

    public TranslatStatu p_transStatu;
    public TranslatTipsType p_transType;

    public void initTranslat(string key, string contentT, TranslatTipsType type, int lan)
    {
        (this.key, content, p_transType, language) = (key, contentT, type, lan);
        p_transStatu = TranslatStatu.NULL;
    }
}
