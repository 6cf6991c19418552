using System.Text;
using Engine;
using Pictures;

namespace Renderer.Tests;

/// <summary>Tests that the game's own fonts are enough, without any system font.</summary>
public sealed class FontCoverageTests : IDisposable
{
    [Theory]
    [InlineData("en", "The quick brown fox, 1,284 times – “so what?”")]
    [InlineData("ar", "مرحبًا بكم في المدينة، 42 قنديلًا؟ «نعم»")]
    [InlineData("ko", "마지막 등불의 도시에 오신 것을 환영합니다. 「네」")]
    [InlineData("ja", "最後の灯りの街へようこそ！「はい」…ー々")]
    [InlineData("fr", "Où êtes-vous, cœur de la garçonnière ? « Là »")]
    [InlineData("ru", "Съешь же ещё этих мягких французских булок — №1")]
    [InlineData("de", "Zwölf Boxkämpfer jagen Viktor quer über den großen Deich „so“")]
    [InlineData("tr", "Pijamalı hasta yağız şoföre çabucak güvendi İĞ")]
    [InlineData("es", "¿El pingüino Wenceslao hizo kilómetros? ¡Sí, señor!")]
    [InlineData("pt", "À noite, vovô Kowalsky vê o ímã cair no pé; ação, põe")]
    [InlineData("zh", "欢迎来到最后一座点亮灯火的城市，“队长”！")]
    [InlineData("tw", "歡迎來到最後一座點亮燈火的城市，「隊長」！")]
    [InlineData("id", "Selamat datang di kota lentera terakhir")]
    [InlineData("vn", "Chào mừng bạn đến thành phố cuối cùng: ngọn đèn sương ửng ữ ặ")]
    [InlineData("th", "ยินดีต้อนรับสู่เมืองสุดท้าย ผู้กล้า ๆ")]
    [InlineData("it", "Perché no? È già così, più in là")]
    [InlineData("du", "Pa's wijze lynx bezag vroom het fikse aquaduct, coördinatie")]
    [InlineData("po", "Pchnąć w tę łódź jeża lub ośm skrzyń fig")]
    [InlineData("ma", "Selamat datang ke kota pelita terakhir")]
    public void Every_language_has_all_its_characters(string language, string line)
    {
        FontPackages.SkipIfMissing();
        Locale.Code = language;
        using var fonts = new FontBook(borrows: false);
        List<string> missing = [];
        var font = (int)FontWeight.Text;
        foreach (var rune in line.EnumerateRunes().Where(static rune => !Rune.IsWhiteSpace(rune)))
        {
            font = fonts.FontFor(rune, FontWeight.Text, font);
            if (!fonts[font].Has(rune)) missing.Add($"{rune}");
        }
        Assert.Empty(missing);
    }

    [Fact]
    public void Shared_letters_take_the_form_of_the_language()
    {
        FontPackages.SkipIfMissing();
        using var fonts = new FontBook(borrows: false);
        HashSet<int> chosen = [];
        foreach (var language in (string[])["ja", "zh", "tw"])
        {
            Locale.Code = language;
            chosen.Add(fonts.FontFor(new Rune('直'), FontWeight.Text, 0));
        }
        Assert.Equal(3, chosen.Count);
    }

    /// <summary>The expected parts are in the order in which they are drawn, from left to right.</summary>
    [Theory]
    [InlineData("ar", "Otis انضم", "انضم|Otis")]
    [InlineData("en", "Otis انضم", "Otis|انضم")]
    [InlineData("ar", "زيادة 12.5% هنا", "هنا|12.5%|زيادة")]
    [InlineData("ar", "من 24/12/2026 إلى Otis (3)", "Otis (3)|إلى|24/12/2026|من")]
    [InlineData("ar", "Ida", "Ida")]
    [InlineData("ar", "هجوم +5%", "+5%|هجوم")]
    [InlineData("ar", "10%.", ".|10%")]
    [InlineData("ar", "+10", "+10")]
    [InlineData("ar", "من 21/12/2026-03/01/2027", "03/01/2027|-|21/12/2026|من")]
    [InlineData("ar", "المرحلة 2-3", "2-3|المرحلة")]
    [InlineData("ar", "3 » 5", "5|»|3")]
    public void Numbers_and_names_are_ordered_by_text_direction(string language, string line, string expected)
    {
        Locale.Code = language;
        Assert.Equal(expected, DisplayOrder(line, line));
    }

    [Fact]
    public void Wrapped_line_has_the_direction_of_its_paragraph() => Assert.Equal(".|Otis", DisplayOrder("Otis.", "انضم اليوم Otis."));

    static string DisplayOrder(string line, string paragraph)
    {
        using var fonts = new FontBook(borrows: false);
        return string.Join('|', new TextRuns(fonts).Divide(line, FontWeight.Text, paragraph).Select(run => line.Substring(run.Start, run.Length).Trim()).Where(static run => run.Length > 0));
    }

    public void Dispose() => Locale.Code = "en";
}
