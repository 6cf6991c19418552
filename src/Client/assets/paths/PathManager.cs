namespace Client;

/// <summary>Builds asset paths from short names, and knows the templates of each window.</summary>
public sealed partial class PathManager
{
    const string TemplateFolder = "Prefabs/";

    internal const string HeroPictures = "ArtResource/UI/texture/roletexture/";

    static PathManager? m_instance;

    readonly Dictionary<string, string[]> WndTemplatePath = WindowTable.Templates;

    readonly Dictionary<string, string[]> PanelTemplatePath = new()
    {
        ["SocialChatPanel"] = ["UI/Chat/NewChatPanel.prefab", "UI/Chat/NewChatCell.prefab", "UI/Base/BaseDianZan.prefab"],
    };

    public static PathManager Instance => m_instance ??= new PathManager();

    /// <summary>The names of all windows, except those that scripts have added.</summary>
    public IReadOnlyCollection<string> Windows => WndTemplatePath.Keys;
    public IReadOnlyCollection<string> Panels => PanelTemplatePath.Keys;

    /// <summary>
    /// Returns the path of the window's own template, followed by those of the shared templates that it uses. Null for an unknown window.
    /// </summary>
    public string[]? getWndTemplatePath(string wndName) =>
        WndTemplatePath.TryGetValue(wndName, out var paths) ? FullPaths(paths) : HostCallLuaManager.LuaWndTemplatePath.Call<string[]>(wndName);

    public string[]? getWndPanelTemplatePath(string panelName) =>
        PanelTemplatePath.TryGetValue(panelName, out var paths) ? FullPaths(paths) : null;

    static string[] FullPaths(string[] paths) => Array.ConvertAll(paths, path => TemplateFolder + path);

    public string getUITemplatePath(string name) => $"Prefabs/UI/{name}.prefab";
    [ForScripts] public string getUIPrefabPath(string name) => getUITemplatePath(name);
    public string getModelTemplate(string name) => $"Prefabs/Creature/{name}.prefab";
    public string getCampModelTemplate(string name) => $"Prefabs/Creature/{name}_Mini.prefab";
    public string getAnimModelTemplate(string name) => $"Prefabs/Creature/AnimCreature/{name}.prefab";
    public string getItemModelTemplate(string name) => $"Prefabs/Item/{name}.prefab";
    public string getBuildingModelTemplate(string name) => $"Prefabs/Item/{name}.prefab";
    public string getEquipModelTemplate(string name) => $"Prefabs/EquipItem/{name}.prefab";
    public string getMapTemplate(string sceneName, string templateName) => $"Prefabs/Scenes/{sceneName}/{templateName}.prefab";
    public string getSceneTemplatePath(string name) => $"Prefabs/Scenes/{name}.prefab";
    [ForScripts] public string getSceneRootPath(string name) => $"Prefabs/Scenes/{name}.prefab";
    [ForScripts] public string getSceneLightMapPath(string scenename, string textureName) => $"Prefabs/Scenes/{scenename}/{textureName}.exr";
    [ForScripts] public string getSceneSkyBoxPath(string skyboxName) => $"ArtResource/Maps/Components/SkyBox/mat/{skyboxName}.mat";
    public string getEffectPath(string name) => $"Prefabs/PublishEffects/{name}.prefab";
    [ForScripts] public string getSceneEffectPath(string name) => $"Prefabs/PublishEffects/scenes/{name}.prefab";
    public string getUIEffectsPath(string name) => $"Prefabs/PublishEffects/UI/{name}.prefab";
    [ForScripts] public string getEffectCodeMatPath(string name) => $"Prefabs/PublishEffects/coderMat/{name}.mat";
    public string getSound(string name) => $"Sound/{name}";
    public string getSceneSound(string name) => $"Sound/Scene/{name}";
    public string getUIEffectSound(string name) => $"Sound/UIEffect/{name}";
    public string getGuideSound(string name) => $"Sound/Guide/{name}";
    public string getRoleSound(string name) => $"Sound/RoleSound/{name}";
    public string getSkillSound(string name) => $"Sound/Skill/{name}.mp3";
    public string getHeroMat(string name) => $"{HeroPictures}{name}/{name}.mat";
    public string getHeroDaPoMat(string name) => $"{HeroPictures}{name}/{name}_dapo.mat";
    public string getHeroHalfMat(string name) => $"{HeroPictures}{name}/half/{name}.mat";
    public string getCodeLoadTexturePath(string dir, string name) => $"ArtResource/UI/texture/codeLoad/{dir}/{name}.mat";
    public string getCodeLoadMat(string name) => $"ArtResource/UI/texture/codeLoad/{name}.mat";
    public string getTalkBgMat(string name) => $"ArtResource/UI/texture/codeLoad/talkbg/{name}.mat";
    public string getBuildingMat(string name) => $"ArtResource/UI/texture/codeLoad/jianzhu/{name}.mat";
    [ForScripts] public string getStagetaskLoadMat(string name) => $"ArtResource/UI/texture/codeLoad/stagetask/{name}.mat";
    public string getAmuletPath(string name) => $"ArtResource/UI/texture/codeLoad/Amulet/{name}.mat";
    public string getAmuletCodeLoadMat(string name) => $"ArtResource/UI/texture/codeLoad/Amulet/Half/{name}.mat";
    [ForScripts] public string getHuodongMat(string name) => $"ArtResource/UI/texture/codeLoad/huodong/{name}.mat";
    public string getExploreMapPath(string name) => $"ArtResource/UI/texture/codeLoad/guanqiachangjing/{name}.mat";
}
