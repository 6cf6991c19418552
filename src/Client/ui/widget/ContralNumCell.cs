namespace Client;

/// <summary>
/// Dials an amount of a resource, with a plus and a minus under each of its three digits, and tells whether the player has
/// that much.
/// </summary>
public sealed class ContralNumCell : NewQorBaseCell
{
    const int Digits = 3;
    const string ClickSound = "chat_click.mp3";

    /// <summary>Ones, tens and hundreds.</summary>
    readonly UILabel[] labels = new UILabel[Digits];
    int m_resontype;
    int m_val;
    Action<int>? m_clickAction;

    /// <summary>Whatever has turned it: a button, or somebody else.</summary>
    public event Action? Turned;

    /// <summary>The player has the amount.</summary>
    public bool IsenoughRes => ItemUtil.getItemNum(m_resontype) >= m_val;

    public int GetValue() => m_val;

    /// <summary>The resource.</summary>
    public int GetCellType() => m_resontype;

    /// <summary>Hears the resource whenever a button is touched.</summary>
    public void addClickAction(Action<int> action) => m_clickAction = action;

    /// <param name="data">The resource.</param>
    public override void SetData(object data)
    {
        m_resontype = (int)data;
        m_val = BuildManager.Instance.getResource(m_resontype);
        base.SetData(data);
    }

    /// <summary>Shows an amount, whatever the limits.</summary>
    public void setnormalval(int value)
    {
        m_val = value;
        ChangeState();
    }

    public override void init()
    {
        for (var digit = 0; digit < Digits; digit++)
        {
            var node = Node.Child($"Node{digit + 1}");
            // Hundreds come first, whichever way texts run.
            if (World.Ui.View.Mirrored) node.LocalPosition = node.LocalPosition with { X = -node.LocalPosition.X };
            labels[digit] = node.Child("Value").Get<UILabel>()!;
            labels[digit].Color = ColorDefine.NORMAL_ORANGE;
            var step = (int)Math.Pow(10, digit);
            Bind(node.Child($"{digit + 1}"), step);
            Bind(node.Child($"-{digit + 1}"), -step);
        }
        base.init();
    }

    protected override void initCell() => ChangeState();

    void Bind(Node node, int step)
    {
        var button = node.Add<QorLongPressButton>();
        button.p_startAction = (_, _) => m_clickAction?.Invoke(m_resontype);
        button.p_pressAction = (_, _) => Turn(button, step);
    }

    void Turn(QorLongPressButton button, int step)
    {
        GameInterface.p_soundmgr?.playUIEffectSound(ClickSound);
        var (lowest, highest) = (BuildManager.Instance.getMinResource(), BuildManager.Instance.getMaxResource());
        if (step > 0 ? m_val < highest : m_val > lowest)
        {
            setnormalval(step > 0 ? Math.Min(m_val + step, highest) : Math.Max(m_val + step, lowest));
            return;
        }
        FlyWordManager.Instance.showSystemTipsWithLanguageKey(step > 0 ? "BUILD_MAXRES_STR" : "BUILD_MINRES_STR");
        // Holding the button would only say so again.
        button.dofinishAction();
    }

    public void ChangeState()
    {
        var rest = m_val;
        foreach (var label in labels)
        {
            // The hundreds take whatever is left.
            ShowPrice(label, m_resontype, m_val, $"{(label == labels[^1] ? rest : rest % 10)}");
            rest /= 10;
        }
        Turned?.Invoke();
    }
}
