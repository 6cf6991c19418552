namespace Client;

/// <summary>Checks input fields for names, and tells the player if a name is too long.</summary>
[NotForScripts]
public static class NameField
{
    /// <summary>The maximum length of the name of a player or a town. A Chinese character counts as two.</summary>
    const int MaxLength = 14;

    public static void LimitName(this UIInput field, int maxLength = MaxLength)
    {
        field.Limit = maxLength;
        field.Overflowed += () => Notify("CREATE_ROLE_NAME_LIMIT_STR", maxLength);
    }

    /// <summary>Returns the text of an input field without markup and emojis.</summary>
    public static string PlainText(this UIInput field) => StringUtils.StripEmojiSymbols(UILabel.StripTags(field.Value));
}
