/*
 * Numbers the value types of attributes and lays out their keys, so that a key alone tells how its
 * value is encoded. Each type owns 1000 consecutive keys, in the same order as the KV_ constants,
 * starting at key 1. kvobject depends on this regular layout: it computes the type as (key - 1) /
 * 1000 and uses the result as an index into its table of read and write functions. It does not
 * look at the range constants, so a changed range has to be matched there.
 */
namespace kt_net;

/// <summary>The types of attribute values, and the range of keys for each type.</summary>
public class KvConst
{
    /// <summary>
    /// Marks an attribute that has no key yet. kvobject.decode only fills an object whose key is
    /// still 0.
    /// </summary>
    public const uint INVALID_KEY = 0;

    /// <summary>
    /// The numbers from here to KV_TERN64LIST are positions in kvobject's table, so a type inserted
    /// in the middle shifts the later ones and their keys.
    /// </summary>
    public const uint KV_BOOL = 0;
    /// <summary>
    /// Held as a byte, from 0 to 255, whereas the wider integer types are signed.
    /// </summary>
    public const uint KV_INT8 = 1;
    public const uint KV_INT16 = 2;
    public const uint KV_INT32 = 3;
    public const uint KV_INT64 = 4;
    public const uint KV_STRING = 5;
    public const uint KV_BOOLLIST = 6;
    public const uint KV_INT8LIST = 7;
    public const uint KV_INT16LIST = 8;
    public const uint KV_INT32LIST = 9;
    public const uint KV_INT64LIST = 10;
    public const uint KV_STRINGLIST = 11;
    public const uint KV_PAIR8 = 12;
    public const uint KV_PAIR16 = 13;
    public const uint KV_PAIR32 = 14;
    public const uint KV_PAIR64 = 15;
    public const uint KV_TERN8 = 16;
    public const uint KV_TERN16 = 17;
    public const uint KV_TERN32 = 18;
    public const uint KV_TERN64 = 19;
    public const uint KV_PAIR8LIST = 20;
    public const uint KV_PAIR16LIST = 21;
    public const uint KV_PAIR32LIST = 22;
    public const uint KV_PAIR64LIST = 23;
    public const uint KV_TERN8LIST = 24;
    public const uint KV_TERN16LIST = 25;
    public const uint KV_TERN32LIST = 26;
    public const uint KV_TERN64LIST = 27;
    /// <summary>
    /// One past the last type, and the cap for the computed type: key 65535 gives 65, which becomes
    /// 28. kvobject refuses to read or write it.
    /// </summary>
    public const uint KV_INVALID = 28;

    /// <summary>
    /// Both ends belong to the range: key 1000 gives 999 / 1000 = 0, and key 1001 gives 1000 / 1000
    /// = 1.
    /// </summary>
    public const uint BOOL_KEY_BEGIN = 1, BOOL_KEY_END = 1000;
    public const uint INT8_KEY_BEGIN = 1001, INT8_KEY_END = 2000;
    public const uint INT16_KEY_BEGIN = 2001, INT16_KEY_END = 3000;
    public const uint INT32_KEY_BEGIN = 3001, INT32_KEY_END = 4000;

    public const uint INT64_KEY_BEGIN = 4001, INT64_KEY_END = 5000;
    public const uint STRING_KEY_BEGIN = 5001, STRING_KEY_END = 6000;
    public const uint BOOLLIST_KEY_BEGIN = 6001, BOOLLIST_KEY_END = 7000;
    public const uint INT8LIST_KEY_BEGIN = 7001, INT8LIST_KEY_END = 8000;

    public const uint INT16LIST_KEY_BEGIN = 8001, INT16LIST_KEY_END = 9000;
    public const uint INT32LIST_KEY_BEGIN = 9001, INT32LIST_KEY_END = 10000;
    public const uint INT64LIST_KEY_BEGIN = 10001, INT64LIST_KEY_END = 11000;
    public const uint STRINGLIST_KEY_BEGIN = 11001, STRINGLIST_KEY_END = 12000;

    public const uint INT8PAIR_KEY_BEGIN = 12001, INT8PAIR_KEY_END = 13000;
    public const uint INT16PAIR_KEY_BEGIN = 13001, INT16PAIR_KEY_END = 14000;
    public const uint INT32PAIR_KEY_BEGIN = 14001, INT32PAIR_KEY_END = 15000;
    public const uint INT64PAIR_KEY_BEGIN = 15001, INT64PAIR_KEY_END = 16000;

    public const uint INT8TERN_KEY_BEGIN = 16001, INT8TERN_KEY_END = 17000;
    public const uint INT16TERN_KEY_BEGIN = 17001, INT16TERN_KEY_END = 18000;
    public const uint INT32TERN_KEY_BEGIN = 18001, INT32TERN_KEY_END = 19000;
    public const uint INT64TERN_KEY_BEGIN = 19001, INT64TERN_KEY_END = 20000;

    public const uint INT8PAIRLIST_KEY_BEGIN = 20001, INT8PAIRLIST_KEY_END = 21000;
    public const uint INT16PAIRLIST_KEY_BEGIN = 21001, INT16PAIRLIST_KEY_END = 22000;
    public const uint INT32PAIRLIST_KEY_BEGIN = 22001, INT32PAIRLIST_KEY_END = 23000;
    public const uint INT64PAIRLIST_KEY_BEGIN = 23001, INT64PAIRLIST_KEY_END = 24000;

    public const uint INT8TERNLIST_KEY_BEGIN = 24001, INT8TERNLIST_KEY_END = 25000;
    public const uint INT16TERNLIST_KEY_BEGIN = 25001, INT16TERNLIST_KEY_END = 26000;
    public const uint INT32TERNLIST_KEY_BEGIN = 26001, INT32TERNLIST_KEY_END = 27000;
    public const uint INT64TERNLIST_KEY_BEGIN = 27001, INT64TERNLIST_KEY_END = 28000;
}
