/*
 * Puts the various cells that show a hero on one layer and takes a single picture of them. Make
 * builds a cell from its template, places it and adds the component; the test then feeds it data.
 * Three heroes in different conditions fill most cells, one step to the side or downwards for
 * each. The half cards are filled in a second pass, and a last row shows player portraits and
 * special skills.
 */
using System.Numerics;
using Client.Tests.Windows;
using Engine;
using Pictures;
using static Client.AttrKeyDefine;

namespace Client.Tests.Heroes;

/// <summary>Heroes in their cells, for the eye.</summary>
public sealed class HeroPictures : ContentFixture
{
    static Template Find(string name) => GameTemplates.Shared.Find("UI/" + name)!;

    /// <summary>
    /// The component is added after the node is placed and is returned without data, so the caller
    /// can still set it up before SetData.
    /// </summary>
    static T Make<T>(Node layer, string name, float x, float y) where T : QorBaseCell, new()
    {
        var node = Find(name).Create(layer);
        node.LocalPosition = new Vector3(x, y, 0);
        return node.Add<T>();
    }

    [Fact]
    public void Every_cell_of_a_hero() => PictureTest.Run(() =>
    {
        World.Enter();
        using var window = PictureTest.Open(World);
        // Six abnormal states, kinds 1 to 6, which go to the second hero.
        var wounds = Enumerable.Range(1, 6).Select(kind => new Pair<byte> { first = (byte)kind, second = 1 }).ToArray();
        // The three differ on purpose: the first is nearly whole, the second badly hurt with all
        // six states, the third without health.
        var heroes = Heroes.Own(Heroes.Of(1, 50101, 80, 6, hp: 8240, hpMax: 9000), Heroes.Of(2, 40101, 41, awakenings: 2, hp: 1200, hpMax: 8000, more: (ATTR_SELF_ABNORMALS, wounds)), Heroes.Of(3, 30101, 7, hp: 0));
        // Puts the first hero into a cure room with 4000 seconds left, before any cell is given
        // its data.
        TreatManager.Instance.getAllData().Add(new TreatVo(new cure_room { building_id = 5, index = 1, heroid = 1, left_sec = 4000 }));
        var layer = Find("Base/BaseWndBgNode").Create(UIManager.Instance.wndLayer);
        var (select, card) = (Find(PathManager.BASE_HEROSELET_PATH), Find(PathManager.BASE_HERO_HALF_CELL_PATH));
        for (var i = 0; i < heroes.Count; i++)
        {
            Make<BaseHeroCell>(layer, PathManager.BASE_HERO_CELL_PATH, -590 + i * 120, 300).SetData(heroes[i]);
            Make<BaseHeroHpCell>(layer, PathManager.BASE_HERO_HPCELL_PATH, -210 + i * 120, 300).SetData(heroes[i]);
            // Three variants of one cell: the first hero counts as chosen, the second as selected,
            // with its break number and without health, and the third as neither.
            var choice = Make<BaseHeroChooseCell>(layer, PathManager.BASE_HERO_CHOOSE_CELL_PATH, 170 + i * 130, 300);
            (choice.p_showbreakNum, choice.p_isneedshowhp, choice.p_getIsChooseFunc, choice.p_ItemIsSelect) = (i == 1, i != 1, hero => i == 0, hero => i == 1);
            // The inner cell's template is handed over before the data, as with the two cells
            // below.
            choice.SetHeroCellGo(Find(PathManager.BASE_HERO_CELL_PATH));
            choice.SetData(heroes[i]);
            var state = Make<BaseHeroWithStateChooseCell>(layer, PathManager.BASE_HERO_CHOOSE_WITH_STATE_CELL_PATH, 600, 290 - i * 160);
            state.SetHeroCellGo(Find(PathManager.BASE_HERO_HPCELL_PATH), BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.ExploreBattle, HeroCellOpenType.NORMAL);
            state.SetData(new BattleheroStatusVo(heroes[i]));
            // Left without data here, which is the mark by which these cards are found after the
            // loop.
            Make<BaseHeroHalfCell>(layer, PathManager.BASE_HERO_HALF_CELL_PATH, -560 + i * 100, -10).Node.LocalScale = new Vector3(0.9f);
            var place = Make<BaseHeroSelectShowCell>(layer, PathManager.BASE_HERO_SELECTSHOW_PATH, 30 + i * 215, 10);
            place.SetHeroHalfCellGo(select, card);
            var data = new BaseHeroSelectShowCellData(i);
            data.AddHeroData(new BattleheroStatusVo(heroes[i]));
            place.SetData(data);
        }
        // The selection cells are given half card templates as well, so the search by type could
        // meet other cards. Only those still without data are taken.
        var cards = layer.GetAll<BaseHeroHalfCell>().Where(cell => cell.GetData() is null).ToArray();
        for (var i = 0; i < 3; i++)
        {
            // Replaces the first position, spreading the cards from 100 to 200 apart.
            cards[i].Node.LocalPosition = new Vector3(-550 + i * 200, 10, 0);
            cards[i].SetData(heroes[i]);
            // The first card keeps its text as it is; the others take the types with the values 1
            // and 2.
            if (i > 0) cards[i].textType((HeroGetType)i);
        }
        for (var i = 0; i < 3; i++)
        {
            var role = Make<BaseRoleCell>(layer, PathManager.BASE_ROLE_CELL_PATH, -590 + i * 120, -290);
            var player = new BaseData();
            // Takes every third portrait, rows 0, 3 and 6, so the table must have at least seven.
            player.init(ATTR_ICON, int.Parse(head_portrait_proto.Instance._table[i * 3].id));
            player.init(ATTR_ICON_FRAME, int.Parse(frame_proto.Instance._table[i].id));
            role.SetData(player);
            var special = Make<BaseSpecialCell>(layer, PathManager.BASE_SPECIA_CELL_PATH, -210 + i * 120, -290);
            // The first three special skills of 50101, the kind of the first hero above.
            special.SetData(SkillManager.Instance.createSkillData(servant_hero_proto.Instance.Find("50101")!.specialids[i], i, null)!);
        }
        // The cells get 40 frames before the picture is kept.
        window.Run(40, PictureTest.FileOf("hero-cells"));
    });
}
