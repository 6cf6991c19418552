namespace Client;

/// <summary>Provides portraits, frames, badges and attribute icons of players and creatures.</summary>
public static class RoleUtil
{
    public static void SetRoleIconById(UISprite sprite, int iconid) => sprite.SpriteName = head_portrait_proto.Instance.FindById(iconid)?.icon ?? "";

    public static void SetRoleFrameBgById(UISprite sprite, int framebgid) => sprite.SpriteName = frame_proto.Instance.FindById(framebgid)?.icon ?? "";

    public static void SetPortrait(UISprite icon, UISprite frame, display_role role)
    {
        SetRoleIconById(icon, role.icon);
        SetRoleFrameBgById(frame, role.frame);
    }

    /// <summary>Shows the badge of an arena grade.</summary>
    /// <param name="isreflect">Whether to use the version for dark backgrounds.</param>
    public static void SetRoleGradeById(SelfLoadTexTure texture, int gradeId, bool isreflect)
    {
        if (Grade(gradeId) is { } grade) texture.LoadTeatureMat(PathManager.Instance.getCodeLoadMat($"pvp/{grade.icon}{(isreflect ? "_d" : "")}"), null);
    }

    public static void SetRoleSmallGradeById(UISprite sprite, int gradeId) => sprite.SpriteName = Grade(gradeId) is { } grade ? grade.icon + "_small" : "";

    [ForScripts] public static void SetRoleGradeNameById(UILabel label, int gradeId) => label.Text = Text(Grade(gradeId)?.name);

    public static void SetRoleName(UILabel label, display_role role) => label.Text = role.rolename;

    public static string getAttrIcon(int attrKey) => attrKey switch
    {
        AttrKeyDefine.ATTR_ATTACK => "gongji_shuxing",
        AttrKeyDefine.ATTR_DEFENSE => "fangyu_shuxing",
        AttrKeyDefine.ATTR_HIT => "mingzhong_shuxing",
        AttrKeyDefine.ATTR_DODGE => "shanbi_shuxing",
        AttrKeyDefine.ATTR_CRITICAL => "baoji_shuxing",
        AttrKeyDefine.ATTR_DECRITICAL => "kangbao_shuxing",
        AttrKeyDefine.ATTR_SPEED => "xiangong_shuxing",
        AttrKeyDefine.ATTR_CRITICAL_DAMAGE => "baoshang_shuxing",
        AttrKeyDefine.ATTR_HP or AttrKeyDefine.ATTR_HPMAX => "xueliang_shuxing",
        _ => "",
    };

    public static void setIconByModelResId(UISprite sprite, int resId) => SetModelIcon(sprite, resId, "");

    public static void setBossIconByModelResId(UISprite sprite, int resId) => SetModelIcon(sprite, resId, "_boss");

    /// <summary>Returns the text colour for a quality. Unknown qualities have the colour of quality 1.</summary>
    [ForScripts] public static string getRoleNameByQuality(int quality) => ColorDefine.QUALTYS.ElementAtOrDefault(quality - 1) ?? ColorDefine.QUALTYS[0];

    /// <summary>Formats an attribute's value. Percentages get a plus or minus sign.</summary>
    public static string getFinalAttrStr(long num, int type)
    {
        if (!AttrKeyDefine.ATTRS_PERCENT_KEYS.Contains(type)) return $"{num}";
        return (num < 1 ? "-" : "+") + GameUtils.Percent(Math.Abs(num));
    }

    /// <summary>Returns the key of the attribute whose value increases the given attribute by a percentage. 0 if there is none.</summary>
    [ForScripts] public static int getAttrToPercentAddType(int attrtype) => attrtype switch
    {
        AttrKeyDefine.ATTR_ATTACK => AttrKeyDefine.ATTR_POWER_PERCENT,
        AttrKeyDefine.ATTR_HPMAX => AttrKeyDefine.ATTR_HPMAX_PERCENT,
        AttrKeyDefine.ATTR_DEFENSE => AttrKeyDefine.ATTR_DEFENSE_PERCENT,
        _ => 0,
    };

    static mirror_grade_protoItem? Grade(int id) => mirror_grade_proto.Instance.FindById(id);

    static void SetModelIcon(UISprite sprite, int resId, string ending)
    {
        if (model_config.Instance.FindById(resId) is { } model) sprite.SpriteName = model.head_icon + ending;
    }
}
