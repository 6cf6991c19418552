using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using KeraLua;

namespace Client;

/// <summary>
/// Gives a script state its memory, up to a limit. A refusal makes the script fail by a jump out of the library, which
/// must not lead over managed code: while the game itself is at work for a script, nothing is refused.
/// </summary>
sealed unsafe class ScriptMemory : IDisposable
{
    const long Max = 256 << 20;

    /// <summary>
    /// The longest text that scripts can have. No function of the library takes long for so much, and so each one leaves
    /// the watch its turn.
    /// </summary>
    public const int LongestText = 1 << 20;

    /// <summary>What the library gives as the old size of a new text.</summary>
    const int IsText = 4;

    struct Account
    {
        public long Used;
        public bool IsLimited;
    }

    static readonly LuaAlloc allocate = Marshal.GetDelegateForFunctionPointer<LuaAlloc>(
        (IntPtr)(delegate* unmanaged[Cdecl]<Account*, void*, nuint, nuint, void*>)&Allocate);

    Account* account = (Account*)NativeMemory.AllocZeroed((nuint)sizeof(Account));

    public Lua Open()
    {
        var lua = new Lua(allocate, (IntPtr)account) { Encoding = System.Text.Encoding.UTF8 };
        lua.OpenLibs();
        return lua;
    }

    /// <summary>Only while a script itself runs.</summary>
    public bool IsLimited
    {
        get => account->IsLimited;
        set => account->IsLimited = value;
    }

    /// <summary>After the state, which gives back what it holds.</summary>
    public void Dispose()
    {
        NativeMemory.Free(account);
        account = null;
    }

    static bool IsLongText(void* block, nuint kind, nuint size) => block is null && kind == IsText && size > LongestText + 100;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void* Allocate(Account* account, void* block, nuint oldSize, nuint newSize)
    {
        // Without a block the old size tells what the new one is for.
        var more = (long)newSize - (block is null ? 0 : (long)oldSize);
        if (newSize == 0)
        {
            NativeMemory.Free(block);
            account->Used += more;
            return null;
        }
        if (more > 0 && account->IsLimited && (account->Used + more > Max || IsLongText(block, oldSize, newSize))) return null;
        try
        {
            var moved = NativeMemory.Realloc(block, newSize);
            account->Used += more;
            return moved;
        }
        catch (OutOfMemoryException)
        {
            return null;
        }
    }
}
