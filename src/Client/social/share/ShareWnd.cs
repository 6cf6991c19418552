/*
 * Loads a hero's normal or big picture into one texture and lets the player zoom, drag and share
 * it. UpdatePicture picks the file, and once it has loaded, updateNormalPosition applies the
 * offsets from the model's row and resets the zoom. The slider and both buttons go through Zoom,
 * which keeps scalerate, the texture's size and the slider equal. The share button leaves the
 * copying to ShareToSocialManager and then closes the window.
 */
namespace Client;

/// <summary>Shows the portrait of a hero, which the player can move, enlarge and share.</summary>
[Template("HeroInfo/ShareWnd")]
public sealed partial class ShareWnd : BaseWnd
{
    public const int NORMALHEIGHT = 1024, MAXHEIGHT = 2048;
    const float ZoomStep = 0.1f;

    /// <summary>The ID of the hero's table row. Some callers pass a number, others a text.</summary>
    [Argument] object hero;

    [Node("closeBtn")] Node close;
    [Node("captureTex")] UITexture captureTex;
    [Node] Node shareBtn;
    [Node("ExpBtn")] UISprite expSp;
    [Node("ExpBtn/Sprite")] UISprite expIcon;
    [Node("ScaleChange/AddBtn")] Node AddBtn;
    [Node("ScaleChange/subBtn")] Node subBtn;
    [Node("ScaleChange/Bar")] UISlider Bar;

    /// <summary>
    /// OnArguments throws if the ID has no row, so later code uses this without a null check.
    /// </summary>
    servant_hero_protoItem m_heroproto = null!;
    SelfLoadTexTure picture = null!;
    Vector3 m_roleorigionpos;
    bool m_isnormal = true;
    float scalerate;

    /// <summary>
    /// Formatting turns a number and a text into the same string key for the table.
    /// </summary>
    string m_id => $"{hero}";
    bool HasBigPicture => m_heroproto.showbigpic == 1;
    model_configItem? Model => model_config.Instance.FindById(m_heroproto.resId);

    protected override void OnArguments() => m_heroproto = servant_hero_proto.Instance.Find(m_id) ?? throw new ArgumentException($"there is no hero {m_id}");

    protected override void init()
    {
        m_closeBtn = close;
        picture = captureTex.Node.GetOrAdd<SelfLoadTexTure>();
        // Offsets are added to this start position and not to the current one, so drags and
        // earlier offsets do not add up.
        m_roleorigionpos = captureTex.Node.LocalPosition;
    }

    protected override void registEvent()
    {
        Bar.Changed += value => Zoom(value);
        expSp.Node.OnClick(onExcBtnClick);
        shareBtn.OnClick(onShareBtnClick);
        AddBtn.OnClick(() => Zoom(scalerate + ZoomStep));
        subBtn.OnClick(() => Zoom(scalerate - ZoomStep));
        DragEventListener.Get(captureTex.Node).onDrag = (_, step) => onRolePicDrag(step);
    }

    protected override void initWnd()
    {
        expSp.Color = expIcon.Color = HasBigPicture ? ColorDefine.WHITE : ColorDefine.SYSTEM_GRAY;
        UpdatePicture();
    }

    void UpdatePicture()
    {
        if (Model is not { } model) return;
        // The big picture needs both the switch and a row that has one; otherwise the normal path
        // is used.
        var path = m_isnormal || !HasBigPicture ? PathManager.Instance.getHeroMat(model.role_path) : PathManager.Instance.getHeroDaPoMat(model.role_path);
        picture.LoadTeatureMat(path, _ => updateNormalPosition(m_isnormal ? model.ShareNormal_off : model.ShareBig_off));
    }

    void updateNormalPosition(List<int> offset)
    {
        // The list holds x, y and scale in this order, so it needs at least three entries.
        var scale = offset[2] / ModelDefine.PICTURE_SCALE_RATE;
        (captureTex.Node.LocalScale, captureTex.Node.LocalPosition) = (new Vector3(scale, scale, 1), m_roleorigionpos + new Vector3(offset[0], offset[1], 0));
        Zoom(0);
    }

    void Zoom(float rate)
    {
        // The clamp lets the buttons step past either end. A rate of 0.5 gives 1024 + 1024 * 0.5 =
        // 1536 for both sides.
        scalerate = Math.Clamp(rate, 0, 1);
        var height = (int)(NORMALHEIGHT + (MAXHEIGHT - NORMALHEIGHT) * scalerate);
        captureTex.SetSize(height, height);
        // Writes only a different value, so a change that came from the slider is not written back
        // to it.
        if (Bar.Value != scalerate) Bar.Value = scalerate;
    }

    /// <summary>Moves the portrait, but always keeps a part of it visible.</summary>
    void onRolePicDrag(Vector2 step)
    {
        const int leftX = 500, leftY = 100;
        var (position, half) = (captureTex.Node.LocalPosition, captureTex.Width / 2);
        // For a screen width of 1500 and a picture 1024 wide, x is (1500 - 500) / 2 + 512 = 1012.
        // The limit grows with the zoom, since half is taken from the current width.
        var (x, y) = ((getScreenW() - leftX) / 2 + half, (getScreenH() - leftY) / 2 + half);
        captureTex.Node.LocalPosition = position with { X = Math.Clamp(position.X + step.X, -x, x), Y = Math.Clamp(position.Y + step.Y, -y, y) };
    }

    void onExcBtnClick()
    {
        if (!HasBigPicture)
        {
            Notify("FUNCTION_IS_NOT_OPEN");
            return;
        }
        // Loading the other picture also discards the player's zoom and drag, through
        // updateNormalPosition.
        m_isnormal = !m_isnormal;
        UpdatePicture();
    }

    void onShareBtnClick() => ShareToSocialManager.Instance.shareHero(m_id, isShared =>
    {
        // Only a copied text gives the message, but the window closes in both cases.
        if (isShared) Notify("FACEBOOK_SHARE_SUCCESS");
        CloseWnd(false);
    });
}
