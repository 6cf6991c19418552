namespace Shared;

/// <summary>
/// Joins letters and accents into single characters, since some devices send them separately. Otherwise, two names that look the same could count as
/// different. The runtime's own normalization does nothing here, because the game does not ship the Unicode data for it.
/// </summary>
[NotForScripts]
public static class AccentNormalizer
{
    /// <summary>The letters that can have each accent. Each letter is followed by the single character for the letter with the accent.</summary>
    static readonly Dictionary<char, string> accentedLetters = new()
    {
        ['\u0300'] = "AÀEÈIÌOÒUÙaàeèiìoòuùÜǛüǜNǸnǹĒḔēḕŌṐōṑWẀwẁÂẦâầĂẰăằÊỀêềÔỒôồƠỜơờƯỪưừYỲyỳЕЀИЍеѐиѝ",
        ['\u0301'] = "AÁEÉIÍOÓUÚYÝaáeéiíoóuúyýCĆcćLĹlĺNŃnńRŔrŕSŚsśZŹzźÜǗüǘGǴgǵÅǺåǻÆǼæǽØǾøǿÇḈçḉĒḖēḗÏḮïḯKḰkḱMḾmḿÕṌõṍŌṒōṓPṔpṕŨṸũṹWẂwẃÂẤâấĂẮăắÊẾêếÔỐôốƠỚơớƯỨưứ¨΅ΑΆΕΈΗΉΙΊΟΌΥΎΩΏϊΐαάεέηήιίϋΰοόυύωώϒϓГЃКЌгѓкќ",
        ['\u0302'] = "AÂEÊIÎOÔUÛaâeêiîoôuûCĈcĉGĜgĝHĤhĥJĴjĵSŜsŝWŴwŵYŶyŷZẐzẑẠẬạậẸỆẹệỌỘọộ",
        ['\u0303'] = "AÃNÑOÕaãnñoõIĨiĩUŨuũVṼvṽÂẪâẫĂẴăẵEẼeẽÊỄêễÔỖôỗƠỠơỡƯỮưữYỸyỹ",
        ['\u0304'] = "AĀaāEĒeēIĪiīOŌoōUŪuūÜǕüǖÄǞäǟȦǠȧǡÆǢæǣǪǬǫǭÖȪöȫÕȬõȭȮȰȯȱYȲyȳGḠgḡḶḸḷḹṚṜṛṝИӢиӣУӮуӯ",
        ['\u0306'] = "AĂaăEĔeĕGĞgğIĬiĭOŎoŏUŬuŭȨḜȩḝẠẶạặУЎИЙийуўЖӁжӂАӐаӑЕӖеӗ",
        ['\u0307'] = "CĊcċEĖeėGĠgġIİZŻzżAȦaȧOȮoȯBḂbḃDḊdḋFḞfḟHḢhḣMṀmṁNṄnṅPṖpṗRṘrṙSṠsṡŚṤśṥŠṦšṧṢṨṣṩTṪtṫWẆwẇXẊxẋYẎyẏſẛ",
        ['\u0308'] = "AÄEËIÏOÖUÜaäeëiïoöuüyÿYŸHḦhḧÕṎõṏŪṺūṻWẄwẅXẌxẍtẗΙΪΥΫιϊυϋϒϔЕЁІЇеёіїАӒаӓӘӚәӛЖӜжӝЗӞзӟИӤиӥОӦоӧӨӪөӫЭӬэӭУӰуӱЧӴчӵЫӸыӹ",
        ['\u0309'] = "AẢaảÂẨâẩĂẲăẳEẺeẻÊỂêểIỈiỉOỎoỏÔỔôổƠỞơởUỦuủƯỬưửYỶyỷ",
        ['\u030A'] = "AÅaåUŮuůwẘyẙ",
        ['\u030B'] = "OŐoőUŰuűУӲуӳ",
        ['\u030C'] = "CČcčDĎdďEĚeěLĽlľNŇnňRŘrřSŠsšTŤtťZŽzžAǍaǎIǏiǐOǑoǒUǓuǔÜǙüǚGǦgǧKǨkǩƷǮʒǯjǰHȞhȟ",
        ['\u030F'] = "AȀaȁEȄeȅIȈiȉOȌoȍRȐrȑUȔuȕѴѶѵѷ",
        ['\u0311'] = "AȂaȃEȆeȇIȊiȋOȎoȏRȒrȓUȖuȗ",
        ['\u031B'] = "OƠoơUƯuư",
        ['\u0323'] = "BḄbḅDḌdḍHḤhḥKḲkḳLḶlḷMṂmṃNṆnṇRṚrṛSṢsṣTṬtṭVṾvṿWẈwẉZẒzẓAẠaạEẸeẹIỊiịOỌoọƠỢơợUỤuụƯỰưựYỴyỵÂẬâậĂẶăặÊỆêệÔỘôộ",
        ['\u0324'] = "UṲuṳ",
        ['\u0325'] = "AḀaḁ",
        ['\u0326'] = "SȘsșTȚtț",
        ['\u0327'] = "CÇcçGĢgģKĶkķLĻlļNŅnņRŖrŗSŞsşTŢtţEȨeȩDḐdḑHḨhḩ",
        ['\u0328'] = "AĄaąEĘeęIĮiįUŲuųOǪoǫ",
        ['\u032D'] = "DḒdḓEḘeḙLḼlḽNṊnṋTṰtṱUṶuṷ",
        ['\u032E'] = "HḪhḫ",
        ['\u0330'] = "EḚeḛIḬiḭUṴuṵ",
        ['\u0331'] = "BḆbḇDḎdḏKḴkḵLḺlḻNṈnṉRṞrṟTṮtṯZẔzẕhẖ",
        // Arabic.
        ['\u0653'] = "\u0627\u0622",
        ['\u0654'] = "\u0627\u0623\u0648\u0624\u064A\u0626\u06D5\u06C0\u06C1\u06C2\u06D2\u06D3",
        ['\u0655'] = "\u0627\u0625",
        // Japanese.
        ['\u3099'] = "かがきぎくぐけげこごさざしじすずせぜそぞただちぢつづてでとどはばひびふぶへべほぼうゔゝゞカガキギクグケゲコゴサザシジスズセゼソゾタダチヂツヅテデトドハバヒビフブヘベホボウヴワヷヰヸヱヹヲヺヽヾ",
        ['\u309A'] = "はぱひぴふぷへぺほぽハパヒピフプヘペホポ",
    };

    static readonly Dictionary<char, char> baseLetters = accentedLetters.Values.SelectMany(static known => known.Chunk(2)).ToLookup(static pair => pair[1], static pair => pair[0])
        .ToDictionary(static each => each.Key, static each => each.First());

    public static string Join(string text)
    {
        var joined = new System.Text.StringBuilder(text.Length);
        foreach (var letter in text)
        {
            if (joined.Length > 0 && Compose(joined[^1], letter) is { } whole) joined[^1] = whole;
            else joined.Append(letter);
        }
        return joined.ToString();
    }

    /// <summary>Removes all accents and similar marks from letters.</summary>
    public static string Strip(string text) => string.Concat(text.Select(static letter =>
    {
        while (baseLetters.TryGetValue(letter, out var below)) letter = below;
        return letter;
    }));

    static char? Compose(char letter, char accent)
    {
        if (!accentedLetters.TryGetValue(accent, out var known)) return ComposeKorean(letter, accent);
        for (var i = 0; i < known.Length; i += 2)
            if (known[i] == letter) return known[i + 1];
        return null;
    }

    /// <summary>Joins a consonant and a vowel to a Korean syllable, or adds the final consonant to a syllable that has none.</summary>
    static char? ComposeKorean(char letter, char next)
    {
        // The number of endings includes the syllable without a final consonant.
        const int firstSyllable = 0xAC00, firstConsonant = 0x1100, firstVowel = 0x1161, noEnding = 0x11A7, consonants = 19, vowels = 21, endings = 28;
        var (consonant, vowel, syllable, ending) = (letter - firstConsonant, next - firstVowel, letter - firstSyllable, next - noEnding);
        if (consonant is >= 0 and < consonants && vowel is >= 0 and < vowels) return (char)(firstSyllable + (consonant * vowels + vowel) * endings);
        return syllable is >= 0 and < consonants * vowels * endings && syllable % endings == 0 && ending is > 0 and < endings ? (char)(letter + ending) : null;
    }
}
