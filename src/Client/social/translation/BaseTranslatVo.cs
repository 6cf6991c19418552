namespace Client;

public enum TranslatStatu
{
    NULL = 0,
    TRANSLATING = 1,
}

/// <summary>The part of the interface that shows a translatable text.</summary>
public enum TranslatTipsType
{
    CHAT_CELL = 1,
    MAIL_CONTENT = 2,
}

/// <summary>A text by another player that can be translated, such as a chat line.</summary>
public class BaseTranslatVo
{
    /// <summary>The language of the original text. 0 if unknown.</summary>
    public int language;
    public string key = "";

    public bool p_isShowTranslated;
    /// <summary>The original text. Only set while the translation is shown.</summary>
    public string oriContent = "";
    /// <summary>The text that is shown, either the original or its translation.</summary>
    public string content = "";

    public TranslatStatu p_transStatu;
    public TranslatTipsType p_transType;

    public void initTranslat(string key, string contentT, TranslatTipsType type, int lan)
    {
        this.key = key;
        content = contentT;
        p_transType = type;
        language = lan;
        p_transStatu = TranslatStatu.NULL;
    }
}
