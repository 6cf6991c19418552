namespace Client;

/// <summary>Base of the windows about a building, with its image on the left and its details on the right.</summary>
/// <param name="contents">The path of the node that contains both halves.</param>
public abstract class BuildingFrameWnd(string title, string contents = "shownode/buildinginfo") : BaseWnd
{
    protected Node Left => Node.Child(contents + "/leftinfo");
    protected Node Right => Node.Child(contents + "/rightinfo");

    public override void SetFrame(Template frame) => AddFrame(frame, title);

    /// <summary>Shows everything about one of the player's buildings except its effects.</summary>
    protected void ShowBuilding(BuildingVo data)
    {
        ShowPicture(data.p_protodata, data.p_type, data.p_level);
        ShowCount(data.p_type);
        ShowKind(data.GetBuildingShowType());
        Write(Right, "desnode/desLb", Text(data.p_protodata.usekey));
    }

    /// <summary>Shows the name and the image.</summary>
    protected void ShowPicture(building_protoItem row, int type, int level)
    {
        Show("buildingbgtex", row.bg_icon);
        Show("buildingsp", building_level_proto.Instance.Find($"{type}_{level}")?.res_icon ?? "");
        Write(Left, "namenode/nameLb", Text(row.namekey));

        void Show(string path, string name) => Left.Child(path).GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getBuildingMat(name), null);
    }

    /// <summary>Shows how many buildings of the type the player has, and the current limit.</summary>
    protected void ShowCount(int type)
    {
        var rules = BuildingManager.Instance;
        Write(Left, "namenode/numLb", Text("BUILDING_EDITOR_LIMIT_STR", rules.GetBuildingNumByType(type), rules.GetBuildingMaxNumConsiderOtherBuilding(type)));
    }

    /// <summary>Shows the tab that offers the building.</summary>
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

    /// <summary>Shows a bar with value and limit. A limit of 0 leaves the bar empty.</summary>
    protected static void Measure(Node row, int value, int limit)
    {
        row.Child("bgbgsp/bgsp").Get<UIProgressBar>()!.Value = limit > 0 ? value / (float)limit : 0;
        Write(row, "barLbLb", Text("COMMON_FENHAO_STR", value, limit));
    }
}
