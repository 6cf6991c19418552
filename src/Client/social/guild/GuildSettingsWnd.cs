/*
 * Holds the part of a guild form that does not depend on whose settings are edited. The choices
 * live in emblem, m_sellindex and m_Langueindex, and nothing is sent from here: a click on
 * CreatBtn calls the subclass's OnCreateItem, which can read them through Symbol, JoinRule and
 * Language. A subclass that starts from existing settings passes them to Begin before initWnd
 * fills in the labels. The emblem's effects run only between the end of the opening animation and
 * the start of the closing one.
 */
namespace Client;

/// <summary>Edits a guild's emblem, joining rule and language.</summary>
public abstract partial class GuildSettingsWnd : BaseWnd
{
    const string PlaceholderCode = "ABC";

    static readonly string[] m_sellvalue = ["GUILDLIST0_STR", "GUILDLIST1_STR", "GUILDLIST2_STR"];

    [Node] Node IconNode;
    [Node("IconNode/bg")] Node effectPlace;
    [Node("IconNode/IconBg0")] Node ground;
    [Node("IconNode/codeLb")] UILabel emblemCodeLb;
    [Node("IconNode/DesignBtn")] Node DesignBtn;
    [Node("ContentNode/GuildSill/Label")] UILabel joinRuleLb;
    [Node("ContentNode/GuildSill/Bg")] Node joinRuleBtn;
    [Node("ContentNode/GuildLanguage/Label")] UILabel languageLb;
    [Node("ContentNode/GuildLanguage/Sprite")] Node languageBtn;
    [Node] Node Mode;
    [Node("Mode/NormalBg")] Node NormalBg;
    [Node("Mode/ChooseList")] Node ChooseList;
    [Node("Mode/ChooseList/{0..2}")] Node[] joinRuleNodes;
    [Node] Node CreatBtn;

    EmblemEffects emblemEffects = null!;
    GuildEmblem emblem = new(1, 1, 1, 1);
    int m_sellindex;
    int m_Langueindex;

    /// <summary>The guild's short code, which is shown on the emblem. Empty until the player has entered a valid one.</summary>
    protected abstract string Code { get; }

    protected long Symbol => emblem.ToSymbol();
    /// <summary>
    /// Rules are numbered from 1 outside this class but indexed from 0 inside it, so index 2 is
    /// reported as 3. Begin does the reverse.
    /// </summary>
    protected int JoinRule => m_sellindex + 1;
    protected int Language => m_Langueindex;

    protected abstract void OnCreateItem();

    protected void Begin(GuildEmblem start, int sill, int language)
    {
        emblem = start;
        // Clamping keeps the index valid for m_sellvalue: rule 2 becomes index 1, while 0 becomes
        // index 0 and 9 becomes index 2.
        m_sellindex = Math.Clamp(sill - 1, 0, m_sellvalue.Length - 1);
        m_Langueindex = language;
    }

    protected override void init()
    {
        emblemEffects = new EmblemEffects(effectPlace, ground);
        // Covers the case that the window ends without onCloseEffectStart having cleared the
        // effects.
        AtEnd(emblemEffects.Clear);
        ShowJoinRules(false);
    }

    protected override void registEvent()
    {
        CreatBtn.OnClick(OnCreateItem);
        DesignBtn.OnClick(EditEmblem);
        languageBtn.OnClick(ChooseLanguage);
        joinRuleBtn.OnClick(() => ShowJoinRules(!ChooseList.Active));
        NormalBg.OnClick(() => ShowJoinRules(false));
        for (var i = 0; i < joinRuleNodes.Length; i++)
        {
            // The handler needs its own copy. All handlers would otherwise share i, which is 3 for
            // three nodes once the loop has ended, and so outside the array.
            var index = i;
            joinRuleNodes[i].OnPress(isPressed =>
            {
                // Pressing only moves the highlight. The rule is taken over on release, which also
                // closes the list.
                MarkJoinRule(index);
                if (!isPressed) SelectJoinRule(index);
            });
        }
    }

    protected override void initWnd()
    {
        (joinRuleLb.Text, languageLb.Text) = (Text(m_sellvalue[m_sellindex]), GameUtils.getLanguage(m_Langueindex));
        UpdateIconNode();
    }

    public override void onOpenEffectEnd()
    {
        emblemEffects.Show(emblem.Background);
        base.onOpenEffectEnd();
    }

    public override void onCloseEffectStart()
    {
        emblemEffects.Clear();
        base.onCloseEffectStart();
    }

    protected void UpdateIconNode()
    {
        emblem.Paint(IconNode);
        // Shows the placeholder while there is no valid code. Code itself stays empty, so the
        // subclass can still tell that the code is missing.
        emblemCodeLb.Text = Code.Length > 0 ? Code : PlaceholderCode;
    }

    void EditEmblem() => PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.GUILD_CHOOSEICON_WND, chosen =>
    {
        // The picker can outlive this window, and it may close without a choice. In both cases the
        // current emblem stays.
        if (IsDestroyed || chosen is not [var symbol, ..]) return;
        emblem = GuildEmblem.Of(Convert.ToInt64(symbol));
        UpdateIconNode();
        emblemEffects.Show(emblem.Background);
    }, [Symbol, emblemCodeLb.Text]);

    void ChooseLanguage() => PopWindowManager.Instance.open(WndNameDefine.LANGUAGE_SETTING_WND_NAME, [new LanguageSettingArgs(LanguageSettingType.LeagueSearchLanguage, id =>
    {
        m_Langueindex = id;
        languageLb.Text = GameUtils.getLanguage(id);
    }, m_Langueindex)]);

    void ShowJoinRules(bool isShown)
    {
        (Mode.Active, ChooseList.Active) = (isShown, isShown);
        // Moves the highlight back to the rule in force, since an earlier press may have marked
        // another one.
        if (isShown) MarkJoinRule(m_sellindex);
    }

    void MarkJoinRule(int index)
    {
        for (var i = 0; i < joinRuleNodes.Length; i++)
        {
            // ClickGo is on for the rules that are not selected, the opposite of the highlight
            // colour below.
            joinRuleNodes[i].Child("ClickGo").Active = i != index;
            // Highlights the selected joining rule. The other rules are white, since grey would make them look disabled.
            joinRuleNodes[i].Child("btnLb").Get<UILabel>()!.Color = i == index ? ColorDefine.NORMALORANGE : ColorDefine.NORMALWHITE;
        }
    }

    void SelectJoinRule(int index)
    {
        m_sellindex = index;
        joinRuleLb.Text = Text(m_sellvalue[index]);
        ShowJoinRules(false);
    }
}
