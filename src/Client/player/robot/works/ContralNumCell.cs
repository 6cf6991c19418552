namespace Client;

/// <summary>Sets an amount of a resource, with a plus and a minus button for each of its three digits. Shows whether the player has enough.</summary>
public sealed class ContralNumCell : NewQorBaseCell
{
    const int Digits = 3;
    const string ClickSound = "chat_click.mp3";

    /// <summary>The labels of the ones, tens and hundreds.</summary>
    readonly PriceLabel[] labels = new PriceLabel[Digits];
    int m_resontype;
    int m_val;
    Action<int>? m_clickAction;

    /// <summary>Raised when the amount changes, whether the player or the code has changed it.</summary>
    public event Action? Turned;

    public bool IsenoughRes => ItemUtil.getItemNum(m_resontype) >= m_val;

    public int GetValue() => m_val;

    public int GetCellType() => m_resontype;

    /// <summary>Sets an action that is called whenever a button is pressed. Its argument is the ID of the resource.</summary>
    public void addClickAction(Action<int> action) => m_clickAction = action;

    /// <param name="data">The ID of the resource.</param>
    public override void SetData(object data)
    {
        m_resontype = (int)data;
        m_val = BuildManager.Instance.getResource(m_resontype);
        base.SetData(data);
    }

    /// <summary>Sets an amount without checking the limits.</summary>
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
            // Keeps the hundreds on the left if the screen is mirrored for a language that is read from the right.
            if (World.Ui.View.IsMirrored) node.LocalPosition = node.LocalPosition with { X = -node.LocalPosition.X };
            var label = node.Child("Value").Get<UILabel>()!;
            label.Color = ColorDefine.NORMAL_ORANGE;
            labels[digit] = label.Node.GetOrAdd<PriceLabel>();
            var step = (int)Math.Pow(10, digit);
            Bind(node.Child($"{digit + 1}"), step);
            Bind(node.Child($"-{digit + 1}"), -step);
        }
    }

    protected override void initCell() => ChangeState();

    void Bind(Node node, int step)
    {
        var button = node.Add<QorLongPressButton>();
        button.p_startAction = (_, _) => m_clickAction?.Invoke(m_resontype);
        button.p_pressAction = (_, _) => ChangeAmount(button, step);
    }

    void ChangeAmount(QorLongPressButton button, int step)
    {
        GameInterface.p_soundmgr?.playUIEffectSound(ClickSound);
        var (lowest, highest) = (BuildManager.Instance.getMinResource(), BuildManager.Instance.getMaxResource());
        if (step > 0 ? m_val < highest : m_val > lowest)
        {
            setnormalval(step > 0 ? Math.Min(m_val + step, highest) : Math.Max(m_val + step, lowest));
            return;
        }
        Notify(step > 0 ? "BUILD_MAXRES_STR" : "BUILD_MINRES_STR");
        // Ends the long press at the limit. Otherwise, the notice about the limit would be repeated until the player releases the button.
        button.dofinishAction();
    }

    public void ChangeState()
    {
        var rest = m_val;
        foreach (var label in labels)
        {
            // An amount can be 1,000 or more, so the label for the hundreds also shows all higher digits.
            label.Show(m_resontype, m_val, $"{(label == labels[^1] ? rest : rest % 10)}");
            rest /= 10;
        }
        Turned?.Invoke();
    }
}
