/*
 * Shows text by cloning template nodes and filling their labels from scenario_localization.
 * startWord begins a block of lines and sets the height from which each addLine moves down.
 * clearWord fades the block out, while captions are replaced at once. The code also holds the
 * scenario while the top dialog is open: OnUpdate calls PauseForDialog, which registers Resume to
 * run when the dialog closes.
 */
namespace Client;

// Shows lines of text in the middle of the screen, and captions at the bottom.
public sealed partial class GalgameScenarioActor
{
    const int WORD_HIGHT = 98;
    const float FadeDuration = 0.5f;
    const string Key = "JUQING_MIAOSHU_KEY_", Labels = "Labels";

    [Node("WordComp")] Node m_wordParent;
    [Node("WordComp/LabelObj")] Node m_wordGo;
    [Node("Bottom/Captionnode")] Node m_captionParent;
    [Node("Bottom/Captionnode/LabelObj")] Node m_captionGo;

    readonly List<Node> m_words = [], m_captions = [];
    int m_wordHight;
    bool isPausedForDialog;

    void startWord(int lines)
    {
        clearWord();
        // For 3 lines the height starts at 147, and addLine places them at 147, 49 and -49.
        m_wordHight = lines * WORD_HIGHT / 2;
    }

    void addLine(int id)
    {
        var line = Write(m_wordGo, m_wordParent, id);
        // Write resets the position, so it must be set afterwards.
        line.LocalPosition = new(0, m_wordHight, 0);
        m_wordHight -= WORD_HIGHT;
        foreach (var writer in line.GetAll<Typewriter>()) writer.Restart();
        m_words.Add(line);
    }

    void clearWord()
    {
        foreach (var line in m_words)
            UIUtils.addAlphaTween(line, 0, 0, FadeDuration, 1, 0, false, TweenMethod.Linear, TweenStyle.Once).SetFinished(line.Destroy);
        // The list is emptied at once, although each line destroys itself only after its fade. New
        // lines can therefore appear while the old ones are still fading.
        m_words.Clear();
    }

    void startCaption(int id)
    {
        ClearCaption();
        m_captions.Add(Write(m_captionGo, m_captionParent, id));
    }

    void ClearCaption()
    {
        foreach (var caption in m_captions) caption.DestroyNow();
        m_captions.Clear();
    }

    static Node Write(Node template, Node parent, int id)
    {
        var line = template.Clone(parent);
        line.LocalPosition = default;
        line.Active = true;
        foreach (var label in line.Child(Labels).GetAll<UILabel>()) label.Text = scenario_localization.Instance.Find($"{Key}{id}")?.word ?? "";
        return line;
    }

    void PauseForDialog()
    {
        // Keeps OnUpdate from pausing again in each frame while the dialog is open.
        isPausedForDialog = true;
        Global.schedulerMgr.pauseGame(this);
        SoundManager.Instance.pauseSceneSound();
        SetTextsAnimated(false);
        PopWindowManager.Instance.RunWhenClosed(WndNameDefine.TOP_DIALOG, Resume);
    }

    void Resume()
    {
        isPausedForDialog = false;
        Global.schedulerMgr.resumeGame(this);
        if (Global.isSessionOpen) SoundManager.Instance.resumeSceneSound();
        SetTextsAnimated(true);
    }

    /// <summary>Stops or continues the animations of the texts. Pausing the game does not stop them, since they run in real time.</summary>
    void SetTextsAnimated(bool isOn)
    {
        // DISTROY events can remove nodes whose players are still in the list.
        foreach (var player in m_unFinAnimator.Where(static player => player.Exists())) player.setAnimatorEnable(isOn);
    }
}
