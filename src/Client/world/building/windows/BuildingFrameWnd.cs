namespace Client;

/// <summary>A window about one kind of building in a frame: what it looks like at the left, what there is to say of it at the right.</summary>
/// <param name="contents">The node with both halves.</param>
public abstract class BuildingFrameWnd(string title, string contents = "shownode/buildinginfo") : BaseWnd
{
    Template frame = null!;

    protected Node Left => Node.Child(contents + "/leftinfo");
    protected Node Right => Node.Child(contents + "/rightinfo");

    public override void SetFrame(Template frame) => this.frame = frame;

    protected override void init()
    {
        AddFrame(frame, title);
        base.init();
    }

    /// <summary>All that there is to say of a building of the player's own besides its values.</summary>
    protected void ShowBuilding(BuildingVo data)
    {
        ShowPicture(data.p_protodata, data.p_type, data.p_level);
        ShowCount(data.p_type);
        ShowKind(data.GetBuildingShowType());
        Write(Right, "desnode/desLb", Text(data.p_protodata.usekey));
    }

    /// <summary>Its name and its picture, before a view of the land.</summary>
    protected void ShowPicture(building_protoItem row, int type, int level)
    {
        Show("buildingbgtex", row.bg_icon);
        Show("buildingsp", building_level_proto.Instance.Find($"{type}_{level}")?.res_icon ?? "");
        Write(Left, "namenode/nameLb", Text(row.namekey));

        void Show(string path, string name) => Left.Child(path).GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getBuildingMat(name), null);
    }

    /// <summary>How many of a type the player has, and may have.</summary>
    protected void ShowCount(int type)
    {
        var rules = BuildingManager.Instance;
        Write(Left, "namenode/numLb", Text("BUILDING_EDITOR_LIMIT_STR", rules.GetBuildingNumByType(type), rules.GetBuildingMaxNumConsiderOtherBuilding(type)));
    }

    /// <summary>The sign under which it is offered.</summary>
    protected void ShowKind(int showtype)
    {
        Left.Child("modelnode/modelSp").Get<UISprite>()!.SpriteName = BuildingUtils.GetConstructIconByBuildingShowType(showtype, true);
        BuildingUtils.SetBuildingCreateModeLable(Left.Child("modelnode/modeLb").Get<UILabel>()!, showtype);
    }

    protected static void Write(Node parent, string path, string text, Color? color = null)
    {
        var label = parent.Child(path).Get<UILabel>()!;
        label.Text = text;
        if (color is { } paint) label.Color = paint;
    }

    /// <summary>A bar with both numbers on it. Without a limit it is empty.</summary>
    protected static void Measure(Node row, int value, int limit)
    {
        row.Child("bgbgsp/bgsp").Get<UIProgressBar>()!.Value = limit > 0 ? value / (float)limit : 0;
        Write(row, "barLbLb", Text("COMMON_FENHAO_STR", value, limit));
    }
}
