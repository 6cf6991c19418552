namespace Client;

public sealed class FlyBattleWordCellData
{
    public enum NewBattleFlyType { Damage = 1, BraveShow = 2, Buff = 3, EFFECT = 4, Guard = 5, Resist = 6 }

    /// <summary>The groups of texts. A new text only pushes up older texts of its own group.</summary>
    public enum NEW_FLY_POS { NUMBER_FLY = 0, WORD_FLY = 1 }

    /// <summary>Which of an effect's texts to show. Each value belongs to a column of effect_show_proto.</summary>
    public enum NewBattleEffectFlyContentType
    {
        CASTER_ADD = 0,
        TARGET_ADD = 1,
        CASTER_AFFECT = 2,
        TARGET_AFFECT = 3,
        CASTER_END = 4,
        TARGET_END = 5,
        CASTER_COST = 6,
        TARGET_COST = 7,
    }

    /// <summary>The highest position of a text, as a share of the screen's height, measured from the bottom.</summary>
    const float MaxHeightFraction = 0.8f;

    Vector3 origionworldpos;

    public FlyBattleWordCellData(NewBattleFlyType type, long[] args, long key)
    {
        this.type = type;
        this.args = args;
        this.key = key;
        flyType = type is NewBattleFlyType.BraveShow or NewBattleFlyType.Buff or NewBattleFlyType.EFFECT or NewBattleFlyType.Guard
            ? NEW_FLY_POS.WORD_FLY : NEW_FLY_POS.NUMBER_FLY;
    }

    public NewBattleFlyType type { get; }
    public long[] args { get; }
    /// <summary>The ID of the fighter below the text.</summary>
    public long key { get; }
    public NEW_FLY_POS flyType { get; }
    public bool HasSameText(FlyBattleWordCellData other) => key == other.key && type == other.type && args.AsSpan().SequenceEqual(other.args);

    public Vector3 targetpos { get; private set; }
    /// <summary>The distance by which newer texts have pushed this text up.</summary>
    public Vector3 localposchangepos { get; set; }

    /// <summary>
    /// The maximum distance that a fighter can walk in one frame. After a longer move, such as a jump, the text stays where it is instead of
    /// following the fighter.
    /// </summary>
    const float MaxStep = 1;

    BaseModel? owner;

    public void setOwner(BaseModel model)
    {
        owner = model;
        setTargetPos(model.getBillBoardFixedPosition());
    }

    /// <summary>Moves the text along with its fighter. Returns whether the text has moved.</summary>
    public bool Follow()
    {
        if (owner is not { IsDestroyed: false, p_ModelNode: not null }) return false;
        var position = owner.getBillBoardFixedPosition();
        var step = Vector3.Distance(position, origionworldpos);
        if (step > MaxStep) owner = null;
        if (step is 0 or > MaxStep) return false;
        setTargetPos(position);
        return true;
    }

    public void setTargetPos(Vector3 position)
    {
        origionworldpos = position;
        ResetTargetPos();
    }

    /// <summary>Updates the text's position in the interface after the camera has moved.</summary>
    public void ResetTargetPos()
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return;
        var pixel = camera.View.ToScreen(origionworldpos);
        var view = World.Current.Ui.View;
        targetpos = new Vector3(view.ToUi(new Vector2(pixel.X, Math.Min(pixel.Y, MaxHeightFraction * view.PixelHeight))), 0);
    }
}
