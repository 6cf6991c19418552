using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using KeraLua;

namespace Client;

/// <summary>
/// Allocates memory for a script state, up to a limit. If an allocation is refused, the script library jumps out of the current function. It must not
/// jump over managed code, so nothing is refused while game code runs for a script.
/// </summary>
sealed unsafe class ScriptMemory : IDisposable
{
    const long Max = 256 << 20;

    /// <summary>
    /// The maximum length of texts in scripts, in bytes. On longer texts, a single function of the script library could take so long that
    /// <see cref="ScriptWatch"/> could not interrupt the script in time.
    /// </summary>
    public const int LongestText = 1 << 20;

    /// <summary>The script library's number for the type "text". For a new object, the library passes the type in place of the old size.</summary>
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

    /// <summary>Whether the memory limit applies. It is only on while the script's own code runs.</summary>
    public bool IsLimited
    {
        get => account->IsLimited;
        set => account->IsLimited = value;
    }

    /// <summary>Must only be called after the script state has been closed. Closing it still uses this object, to free the memory.</summary>
    public void Dispose()
    {
        NativeMemory.Free(account);
        account = null;
    }

    static bool IsLongText(void* block, nuint kind, nuint size) => block is null && kind == IsText && size > LongestText + 100;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void* Allocate(Account* account, void* block, nuint oldSize, nuint newSize)
    {
        // Ignores the old size for a new object, since the script library passes the object's type instead.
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
