/*
 * Swaps whole sets of materials on a model, one set per MATER_ index, and keeps the running
 * changes in m_jobs with the newest last. Init stores the normal set and has to come first,
 * because AddMatrial derives the other sets from it on first use and then keeps them. SetMaterial
 * adds a job and shows its set through setMatByIndex. onUpdate counts the jobs down, and Remove
 * falls back to the newest one left, or to the normal set. Dyes and render arguments are written
 * to the set in use.
 */
using ArgType = Client.MaterRenderJob.ArgType;

namespace Client;

/// <summary>
/// Manages a model's normal materials and temporary changes of its appearance, such as frozen, fading or hurt. Only the latest change is visible.
/// When it ends, the previous one is visible again.
/// </summary>
public sealed class RendererMaterialSetter(BaseSingleModel model)
{
    /// <summary>
    /// The type of a material, by how its shader draws shadows. NORMAL is without shadows, and OTHER is any shader that is not known here.
    /// </summary>
    public enum MAT_TYPE
    {
        NORMAL = 0,
        SHADOW = 1,
        SELFSHADOW = 2,
        OTHER = 3,
    }

    public const int MATER_NORMAL_INDEX = 0;
    public const int MATER_ICE_INDEX = 1;
    public const int MATER_FADE_INDEX = 2;
    public const int MATER_HURT_INDEX = 3;
    public const int MATER_NUM = 4;
    public const string MATER_FLASH_CHOOSE_KEY = "choose";
    public const string MATER_FADE_KEY = "hide";

    const string OwnColorProperty = "_AvatarColorOri";
    const int NotChosen = -1;

    public static readonly RenderArg[] DefaltFlashRenderArgs = [MaterRenderJob.makeArgColor("_RimColor", Color.White)];

    /// <summary>
    /// Indexed by the MATER_ constants, so the order must match theirs and the length must be
    /// MATER_NUM.
    /// </summary>
    static readonly string[] MATERINDEX_2_SHADERNAME =
        ["", ShaderManager.MAT_BATTLE_CHARACTER_ICE, CreatureDefine.SHADER_CHARACTER_DEAD_NAME, CreatureDefine.SHADER_CHARACTER_HURT_NAME];
    /// <summary>
    /// Each channel takes only itself at factor 1, and W adds 0, so colours come out unchanged.
    /// </summary>
    static readonly Vector4[] undyed = [Vector4.UnitX, Vector4.UnitY, Vector4.UnitZ];

    readonly List<RenderMat>?[] m_materials = new List<RenderMat>?[MATER_NUM];
    readonly List<MaterRenderJob> m_jobs = [];
    int _curUseIndex;

    IEnumerable<RenderMat> Current => m_materials[_curUseIndex] ?? [];

    /// <summary>
    /// Stores the model's normal materials. If the shader of a material does not draw the requested type of shadows, replaces the shader.
    /// </summary>
    public void Init(MAT_TYPE mattype)
    {
        var isChanged = false;
        var materials = m_materials[MATER_NORMAL_INDEX] = [];
        foreach (var material in model.getAllMatrials())
        {
            var part = RenderMat.Of(material);
            // Unknown shaders stay as they are. A known one with another shadow type is swapped on
            // a copy, which leaves the model's own material untouched.
            if (part.partType != MAT_TYPE.OTHER && part.partType != mattype)
            {
                part = new RenderMat(createMatrial(ShaderFor(mattype, material.Shader), material), mattype, false);
                isChanged = true;
            }
            materials.Add(part);
        }
        // Without a swap the model already shows these materials, so nothing has to be set.
        if (isChanged) setMatByIndex(MATER_NORMAL_INDEX, null);
    }

    /// <param name="resettimer">The duration in seconds. Infinite keeps the change until it is removed.</param>
    /// <param name="key">If there is already a change with this key, it is replaced.</param>
    public void SetMaterial(int index, float resettimer, string key, Action? callBack, RenderArg[]? args, int[]? jobArgs)
    {
        if (index >= MATER_NUM) return;
        while (m_jobs is [{ p_index: MATER_FADE_INDEX } fading, ..]) Remove([fading], isShown: true);
        // A replaced change goes without its callback, unlike the fades removed above, whose
        // callbacks run in Remove.
        if (key.Length > 0 && m_jobs.Find(job => job.p_key == key) is { } old) m_jobs.Remove(old);
        m_jobs.Add(new MaterRenderJob(key, index, resettimer, callBack, args, jobArgs));
        setMatByIndex(index, args);
    }

    public void UnsetMaterial(string key)
    {
        // The materials need setting again only if the removed change was the newest, and so the
        // visible one. Its callback runs either way.
        if (m_jobs.Find(job => job.p_key == key) is { } found) Remove([found], found == m_jobs[^1]);
    }

    /// <summary>Removes all temporary changes without calling their callbacks.</summary>
    public void clear()
    {
        m_jobs.Clear();
        setMatByIndex(MATER_NORMAL_INDEX, null);
    }

    public bool isRendering() => m_jobs.Count > 0;

    public int GetCurSetMaterialEffectIndex() => _curUseIndex;

    public void setMatByIndex(int index, RenderArg[]? args)
    {
        // The index comes first because Current reads it, and AddMatrial must fill the set before
        // Current is handed to the model.
        _curUseIndex = index;
        AddMatrial(index);
        model.setAllMatrials([.. Current.Select(part => part.material)]);
        SetCurMatValue(args);
    }

    public void SetCurMatValue(RenderArg[]? args)
    {
        if (args is null) return;
        foreach (var part in Current)
        {
            foreach (var arg in args) Set(part.material, arg);
        }
    }

    /// <summary>
    /// Takes the frame time in milliseconds, while the jobs count in seconds.
    /// </summary>
    public void onUpdate(int FrameTime)
    {
        List<MaterRenderJob>? ended = null;
        for (var i = 0; i < m_jobs.Count; i++)
        {
            var job = m_jobs[i];
            if (float.IsFinite(job.p_duration)) job.p_time = Math.Max(0, job.p_time - FrameTime / 1000f);
            // The limits on the duration keep updateFade from dividing by zero or infinity. This
            // runs before the job can end, so the value for time 0 is still written.
            if (i == 0 && job is { p_index: MATER_FADE_INDEX, p_duration: > 0 and < float.PositiveInfinity }) updateFade(job);
            // Ended jobs are only collected here, as removing them would shift the list under the
            // loop and run callbacks that may change it.
            if (job.p_time <= 0) (ended ??= []).Add(job);
        }
        if (ended is not null) Remove(ended, ended.Contains(m_jobs[^1]));
    }

    /// <summary>
    /// Drops the running changes without their callbacks, and does not put the normal materials
    /// back on the model.
    /// </summary>
    public void onDestroy()
    {
        m_jobs.Clear();
        Array.Clear(m_materials);
    }

    /// <summary>
    /// Expects jobs taken from m_jobs, since equal counts are read as all of them. With isShown,
    /// the newest remaining change is set again with its own arguments.
    /// </summary>
    void Remove(List<MaterRenderJob> jobs, bool isShown)
    {
        if (jobs.Count == m_jobs.Count)
        {
            clear();
        }
        else
        {
            m_jobs.RemoveAll(jobs.Contains);
            if (isShown) setMatByIndex(m_jobs[^1].p_index, m_jobs[^1].p_renderArgs);
        }
        // Callbacks come last, so one that starts a new change finds the list and the materials
        // already settled.
        foreach (var job in jobs) job.p_endCallBack?.Invoke();
    }

    void updateFade(MaterRenderJob job)
    {
        // With 0.5 of 2 seconds left this is 0.25. A minimum of 20 makes it (0.25 * 80 + 20) / 100
        // = 0.4 when fading out; fading in starts from 0.75 and gives 0.8.
        var left = job.p_time / job.p_duration;
        if (job.p_jobArgs is [1, ..]) left = 1 - left;
        if (job.p_jobArgs is [_, not 0 and var min, ..]) left = (left * (100 - min) + min) / 100;
        foreach (var part in m_materials[MATER_FADE_INDEX] ?? []) part.material.Set("_HideWidth", left);
    }

    void AddMatrial(int index)
    {
        if (m_materials[index] is not null) return;
        var materials = m_materials[MATER_NORMAL_INDEX] ?? [];
        var shader = MATERINDEX_2_SHADERNAME[index];
        if (index == MATER_ICE_INDEX)
        {
            // All parts get the one shared material, repeated so that the set has as many entries
            // as the normal one. If there is none, each part gets its own copy with the common
            // shader below.
            if (ShaderManager.Instance.getSharedBattleMat(shader) is { } shared)
            {
                m_materials[index] = [.. materials.Select(_ => new RenderMat(shared, MAT_TYPE.OTHER, true))];
                return;
            }
            shader = CreatureDefine.SHADER_CHARACTER_COMMON_NAME;
        }
        m_materials[index] = [.. materials.Select(part => RenderMat.Of(createMatrial(shader, part.material)))];
    }

    static Material createMatrial(string shader, Material baseMat)
    {
        var made = baseMat.Copy();
        // If the shader manager finds nothing, the requested name itself is used as the shader.
        made.Shader = ShaderManager.Instance.getShader(shader) ?? shader;
        return made;
    }

    /// <summary>
    /// Keeps the name up to the first underscore and adds the ending for the type, so X_Y becomes X
    /// plus that ending. SHADOW adds none.
    /// </summary>
    static string ShaderFor(MAT_TYPE type, string shader) => shader.Split('_')[0] + type switch
    {
        MAT_TYPE.NORMAL => CreatureDefine.SHADER_NOSHADOW_ENDFIX,
        MAT_TYPE.SELFSHADOW => CreatureDefine.SHADER_SELFSHADOW_ENDFIX,
        _ => "",
    };

    static void Set(Material material, RenderArg arg)
    {
        // Both the tag and the runtime type must match: an int in a Float argument fits no case
        // and is dropped, as is a Matrix. A Texture may hold anything, including null.
        switch (arg.type, arg.value)
        {
            case (ArgType.Int, int value): material.Set(arg.key, value); break;
            case (ArgType.Float, float value): material.Set(arg.key, value); break;
            case (ArgType.Color, Color value): material.Set(arg.key, value); break;
            case (ArgType.Vector4, Vector4 value): material.Set(arg.key, value); break;
            case (ArgType.Texture, _): material.SetTexture(arg.key, arg.value); break;
        }
    }

    readonly record struct RenderMat(Material material, MAT_TYPE partType, bool isSharedMat)
    {
        public static RenderMat Of(Material material) => new(material, material.Shader switch
        {
            CreatureDefine.SHADER_CHARACTER_COMMON_NAME or CreatureDefine.SHADER_CHARACTER_COMMON_NAME2 => MAT_TYPE.SHADOW,
            CreatureDefine.SHADER_CHARACTER_SELF_SHADOW => MAT_TYPE.SELFSHADOW,
            CreatureDefine.SHADER_CHARACTER_NO_SHADOW => MAT_TYPE.NORMAL,
            _ => MAT_TYPE.OTHER,
        }, false);
    }

    /// <param name="index">The number of the part of the clothes, counted from 1.</param>
    /// <param name="hsvcolor">Hue, saturation and value. A hue of -1 removes the dye.</param>
    public void SetCurMatDyeing(int index, Ternary<int> hsvcolor)
    {
        var mix = hsvcolor.first == NotChosen ? undyed : ColorUtils.cal_mix_channel_params(GetAvatarOriColor(index), ColorUtils.hsvInt2rgbC(hsvcolor));
        SetCurMatValue(
        [
            MaterRenderJob.makeArgVector4($"_ParamsR{index}", mix[0]),
            MaterRenderJob.makeArgVector4($"_ParamsG{index}", mix[1]),
            MaterRenderJob.makeArgVector4($"_ParamsB{index}", mix[2]),
        ]);
        model.Dye(index, hsvcolor.first == NotChosen ? null : mix);
    }

    /// <summary>Returns the original colour of a part of the clothes.</summary>
    public Color GetAvatarOriColor(int index)
    {
        foreach (var part in Current)
        {
            // The property for part 1 marks a material with clothes colours. The first such
            // material answers for the requested index, and without one the result is white.
            if (part.material.Has(OwnColorProperty + 1)) return Color.From(part.material.GetVector(OwnColorProperty + index));
        }
        return Color.White;
    }
}
