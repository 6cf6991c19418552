using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using KeraLua;

namespace Client;

/// <summary>
/// Allocates memory for a Lua state, up to a limit. The limit does not apply while game code runs for a script: if an allocation is refused, Lua
/// leaves its functions with longjmp, which must not skip the stack frames of managed code.
/// </summary>
sealed unsafe class ScriptMemory : IDisposable
{
    const long Max = 256 << 20;

    /// <summary>
    /// The maximum length of a Lua string, in bytes. Without this limit, a single call of a Lua library function could take so long that
    /// <see cref="ScriptWatch"/> could not stop the script in time.
    /// </summary>
    public const int MaxTextLength = 1 << 20;

    /// <summary>The number that Lua passes in place of the old size when it allocates memory for a new text.</summary>
    const int LuaStringType = 4;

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

    /// <summary>Whether the memory limit applies. It only applies while the script's own code runs.</summary>
    public bool IsLimited
    {
        get => account->IsLimited;
        set => account->IsLimited = value;
    }

    /// <summary>
    /// Frees the memory counter. Must only be called after the Lua state has been closed, because closing the state still changes the counter.
    /// </summary>
    public void Dispose()
    {
        NativeMemory.Free(account);
        account = null;
    }

    static bool IsLongText(void* block, nuint kind, nuint size) => block is null && kind == LuaStringType && size > MaxTextLength + 100;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void* Allocate(Account* account, void* block, nuint oldSize, nuint newSize)
    {
        // For a new object, oldSize is not a size: Lua passes the object's type instead.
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
