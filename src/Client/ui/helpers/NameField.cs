namespace Client;

/// <summary>Fields for names. Whoever writes more than there is room for hears it.</summary>
[NotForScripts]
public static class NameField
{
    /// <summary>Letters in the name of a captain or a town; an ideograph counts as two.</summary>
    const int Longest = 14;

    public static void TakeName(this UIInput field, int longest = Longest)
    {
        field.Limit = longest;
        field.Overflowed += () => FlyWordManager.Instance.showSystemTips(Text("CREATE_ROLE_NAME_LIMIT_STR", longest));
    }

    /// <summary>What stands in it, without marks and pictures.</summary>
    public static string PlainText(this UIInput field) => StringUtils.StripEmojiSymbols(UILabel.StripMarks(field.Value));
}
