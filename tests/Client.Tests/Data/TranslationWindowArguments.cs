/*
 * Declares arguments for the translation tips window; the function makes a new chat cell at each
 * call.
 */
using System.Numerics;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Data;

sealed class TranslationWindowArguments : IWindowArguments
{
    public void Declare(Dictionary<string, Func<object?[]>> arguments) =>
        arguments[WndNameDefine.TRANSLATE_TIPS] = () => [TranslatTipsType.CHAT_CELL, new Node("cell").Add<NewChatCell>(), default(Vector3)];
}
