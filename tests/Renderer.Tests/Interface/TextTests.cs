using Engine;
using Pictures;
using FontWeight = Engine.FontWeight;

namespace Renderer.Tests;

public sealed class TextTests
{
    static readonly string[] lines =
    [
        "The quick brown fox, 1,284 times. AVATAR To Wa fi",
        "مرحبا بكم في المدينة 42 الأخيرة",
        "Player سارة has joined the guild",
        "ยินดีต้อนรับสู่เมืองสุดท้าย",
        "欢迎来到最后一座点亮灯火的城市",
        "마지막 등불의 도시에 오신 것을 환영합니다",
        "Signs: ← ↑ ★ ♥ ⚔ 😀 ½ € №",
        "Добро пожаловать, Εύρηκα, Çağdaş Đặng",
    ];

    [Fact]
    public void Texts_of_many_scripts_are_drawn() => PictureTest.Draw("texts", world =>
    {
        var root = new Node("texts");
        root.Add<UIPanel>();
        root.Sprite("wall", 0, 0);
        root.Sprite("plate", 30, 30, 1274, 690);
        for (var i = 0; i < lines.Length; i++)
        {
            root.Text(lines[i], 70, 80 + i * 52, 28);
            root.Text(lines[i], 700, 80 + i * 52, 28, weight: FontWeight.Strong, outline: 4.5f);
        }
        for (var i = 0; i < 6; i++)
            root.Text($"{18 + i * 2}: Hamburgefonstiv 0123456789, 5/12", 70, 492 + i * 36, 18 + i * 2, weight: i % 2 == 0 ? FontWeight.Text : FontWeight.Quiet);
        root.Text("Grey [FF7A62]red[-] and [u]underlined[/u] marks", 700, 492, 26);
    });
}
