namespace Client;

/// <summary>The base class for windows about a building, with an image on the left and details on the right.</summary>
/// <param name="contents">The path of the node that contains both halves.</param>
public abstract class BuildingFrameWnd(string title, string contents = "shownode/buildinginfo") : BaseWnd
{
    protected Node Left => Node.Child(contents + "/leftinfo");
    protected Node Right => Node.Child(contents + "/rightinfo");

    public override void SetFrame(Template frame) => AddFrame(frame, title);

    /// <summary>Shows one of the player's buildings: its image, name, category and purpose, and how many of this type the player has.</summary>
    protected void ShowBuilding(BuildingVo data)
    {
        ShowPicture(data.p_protodata, data.p_type, data.p_level);
        ShowCount(data.p_type);
        ShowCategory(data.GetBuildingShowType());
        Write(Right, "desnode/desLb", Text(data.p_protodata.usekey));
    }

    protected void ShowPicture(building_protoItem row, int type, int level)
    {
        Show("buildingbgtex", row.bg_icon);
        Show("buildingsp", building_level_proto.Instance.Find($"{type}_{level}")?.res_icon ?? "");
        Write(Left, "namenode/nameLb", Text(row.namekey));

        void Show(string path, string name) => Left.Child(path).GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getBuildingMat(name), null);
    }

    protected void ShowCount(int type)
    {
        var rules = BuildingManager.Instance;
        Write(Left, "namenode/numLb", Text("BUILDING_EDITOR_LIMIT_STR", rules.GetBuildingNumByType(type), rules.GetBuildingMaxNumConsiderOtherBuilding(type)));
    }

    /// <summary>Shows the building's category, with the icon and the caption of its tab in the building window.</summary>
    protected void ShowCategory(int showtype)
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

    /// <summary>Shows a value and its maximum, as a bar and as a text. The bar is empty if the maximum is 0.</summary>
    protected static void ShowValueBar(Node row, int value, int limit)
    {
        row.Child("bgbgsp/bgsp").Get<UIProgressBar>()!.Value = limit > 0 ? value / (float)limit : 0;
        Write(row, "barLbLb", Text("COMMON_FENHAO_STR", value, limit));
    }
}
