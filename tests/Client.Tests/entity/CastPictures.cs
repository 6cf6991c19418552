/*
 * Draws groups of character models into picture files, to show their looks, material effects,
 * faces and attack poses. Each test opens the window first, because the nodes it creates
 * afterwards must belong to the world that is drawn. It then loads models through the base class,
 * sets their positions and poses, adds a camera, and lets the window run a few frames under a file
 * name. Loading steps the world itself, so a model is complete when it is placed.
 */
using System.Numerics;
using Engine;
using Pictures;

namespace Client.Tests.Entity;

public class CastPictures : ModelFixture
{
    const int Columns = 12;

    [Theory]
    [InlineData("heroes", 20000, 60000, 2.1f, 2.5f)]
    [InlineData("monsters", 100, 150, 2.3f, 2.4f)]
    [InlineData("bosses", 151, 160, 5f, 5f)]
    public void Screenshot_of_all_characters(string name, int first, int last, float width, float height) => PictureTest.Run(() =>
    {
        using var window = Open();
        World.Service<RenderScene>().DefaultAtmosphere = Atmospheres.Get("stage");
        int[] ids = [.. model_config.Instance._table.Select(row => row.Number).Where(id => id >= first && id <= last)];
        // Uses two rows if twelve columns suffice, and more rows otherwise: 10 ids give 5 columns
        // and 2 rows, 30 ids give 12 columns and 3 rows. At least one id must match, since the
        // next line divides by the columns.
        var columns = Math.Min(Columns, (ids.Length + 1) / 2);
        var rows = (ids.Length + columns - 1) / columns;
        for (var i = 0; i < ids.Length; i++)
        {
            var model = Load(ids[i]);
            // Centres the columns around x = 0 and puts the first row on top. With 5 columns of
            // width 2.1, the first model stands at x = -4.2.
            model.p_ModelNode!.Position = new Vector3((i % columns - (columns - 1) / 2f) * width, (rows - 1 - i / columns) * height, 0);
            model.p_ModelNode.LocalAngles = new Vector3(0, 160, 0);
        }
        var eye = new Node("eye") { LocalPosition = new Vector3(0, 3 + rows * height / 2, -40) };
        eye.LookAt(new Vector3(0, rows * height / 2 - 0.2f, 0));
        // The size is half of the visible height. The width is converted to a height for a picture
        // of 1334 by 750, and the larger need wins: 5 columns of 2.1 need 5.9, 2 rows of 2.5 need
        // 5, so the size is 2.95 plus a margin of 0.2.
        eye.Add(new Camera { Orthographic = true, OrthographicSize = MathF.Max(rows * height, columns * width * 750 / 1334) / 2 + 0.2f });
        window.Run(3, PictureTest.FileOf($"cast-{name}"));
    });

    /// <summary>Shows a figure unchanged, frozen, fading, hurt, dyed, and with an afterimage.</summary>
    [Fact]
    public void Screenshot_of_material_effects() => PictureTest.Run(() =>
    {
        using var window = Open();
        World.Service<RenderScene>().DefaultAtmosphere = Atmospheres.Get("stage");
        ShaderManager.Instance.prepareBattleMats();
        BaseModel[] shown = [.. Enumerable.Range(0, 6).Select(i => Place(Load(), (i - 2.5f) * 2.2f))];
        // The duration is in seconds, so the effects outlast the two frames that are drawn. The
        // model at index 0 stays unchanged for comparison.
        shown[1].SetMaterialEffect(1, 9, null, "", null, null);
        shown[2].SetMaterialEffect(2, 9, null, "", [MaterRenderJob.makeArgFloat("_HideWidth", 0.7f)], null);
        shown[3].SetMaterialEffect(3, 9, null, "", [MaterRenderJob.makeArgColor("_TinyColor", Engine.Color.Parse("ff5a4a90"))], null);
        shown[4].SetCurMatDyeing(1, new Ternary<int> { first = 3333, second = 7000, third = 7000 });
        var ghosts = new FlyGhostMesh();
        var data = new BaseData();
        data.init(AttrKeyDefine.ATTR_ID, 1L);
        data.init(AttrKeyDefine.ATTR_CLOTH_DISPLAYID, Rowan);
        ghosts.addGhostGnerater(new GOBase(data, BaseModel.ModelType.BATTLE) { p_Model = shown[5] }, 1, 1, 9000);
        ghosts.update(1000, 1);
        // The figure moves only after the ghosts were updated. Otherwise it would stand exactly
        // where its afterimage is.
        shown[5].p_ModelNode!.Position += new Vector3(0.5f, 0, 0);
        var eye = new Node("eye") { LocalPosition = new Vector3(0, 1.2f, -14) };
        eye.Add(new Camera { FieldOfView = 30 });
        window.Run(2, PictureTest.FileOf("cast-looks"));
        // Must come after the window has run, because the frames still draw with these materials.
        ShaderManager.Instance.releaseBattleMats();

        static BaseModel Place(BaseModel model, float x)
        {
            model.p_ModelNode!.Position = new Vector3(x, 0, 0);
            model.p_ModelNode.LocalAngles = new Vector3(0, 160, 0);
            return model;
        }
    });

    /// <summary>Shows faces that are idle, hurt, fallen, happy, speaking and blinking.</summary>
    [Fact]
    public void Screenshot_of_faces() => PictureTest.Run(() =>
    {
        using var window = Open();
        World.Service<RenderScene>().DefaultAtmosphere = Atmospheres.Get("stage");
        string[] feelings = ["idle", "hurt", "dead", "win", "speek", "idle"];
        // Paired with the feelings by index, so both arrays need the same length.
        int[] heroes = [50101, 30101, 40101, 20201, 40301, 30301];
        for (var i = 0; i < heroes.Length; i++)
        {
            var model = Load(heroes[i]);
            model.p_ModelNode!.Position = new Vector3((i - 2.5f) * 1.2f, -1.2f, 0);
            model.p_ModelNode.LocalAngles = new Vector3(0, 170, 0);
            model.playFaceAnim(feelings[i]);
        }
        var eye = new Node("eye") { LocalPosition = new Vector3(0, 0, -14) };
        eye.Add(new Camera { Orthographic = true, OrthographicSize = 2 });
        window.Run(4, PictureTest.FileOf("cast-faces"));
    });

    /// <summary>Shows the skills that use two or three beads, at several moments of their animations.</summary>
    [Fact]
    public void Screenshot_of_strong_attacks() => PictureTest.Run(() =>
    {
        using var window = Open();
        World.Service<RenderScene>().DefaultAtmosphere = Atmospheres.Get("stage");
        (int Hero, string Action)[] blows = [(50101, "skill_2"), (50101, "skill_3"), (40301, "skill_3"), (20201, "skill_3")];
        float[] moments = [0.1f, 0.24f, 0.31f, 0.35f, 0.39f, 0.52f];
        for (var i = 0; i < blows.Length * moments.Length; i++)
        {
            // Each blow fills one row and each moment one column. For example, i = 8 is row 1,
            // column 2: the second blow at 0.31.
            var (blow, moment) = (blows[i / moments.Length], moments[i % moments.Length]);
            var model = Load(blow.Hero);
            model.p_ModelNode!.Position = new Vector3((i % moments.Length - 2.5f) * 3, (1 - i / moments.Length) * 3, 0);
            model.p_ModelNode.LocalAngles = new Vector3(0, 110, 0);
            var animator = model.p_HeroNode!.Get<Animator>()!;
            animator.PlayAt(blow.Action, moment);
            // A step of zero applies the pose without moving on in time. Speed 0 then holds it
            // while the window runs its frames.
            animator.Step(0);
            animator.Speed = 0;
        }
        var eye = new Node("eye") { LocalPosition = new Vector3(0, 0.6f, -40) };
        eye.Add(new Camera { Orthographic = true, OrthographicSize = 6.8f });
        window.Run(2, PictureTest.FileOf("cast-blows"));
    });
}
