/*
 * Lets dictionaries hash and compare enum keys as plain ints without boxing; the base class does
 * the work and the sealed classes only fix the key type.
 */
using System.Runtime.CompilerServices;

namespace MatchThree;

/// <summary>Compares the enum keys of dictionaries by their numeric values.</summary>
public abstract class EnumCompare<T> : IEqualityComparer<T> where T : struct, Enum
{
    public bool Equals(T x, T y) => GetHashCode(x) == GetHashCode(y);
    /// <summary>
    /// Rereads the memory without converting it, so the enum must have a four-byte underlying type,
    /// such as the default int.
    /// </summary>
    public int GetHashCode(T obj) => Unsafe.As<T, int>(ref obj);
}

public sealed class MyElementCompare : EnumCompare<MyElement>;

public sealed class PiecesEffectTypeCompare : EnumCompare<PiecesEffectType>;

public sealed class SquareCornerTypeCompare : EnumCompare<SquareCornerTypeEnum>;

public sealed class StatisticTypeEnumCompare : EnumCompare<StatisticTypeEnum>;

public sealed class MissionTypeEnumCompare : EnumCompare<MissionTypeEnum>;

public sealed class DropElementTypeEnumCompare : EnumCompare<DropElementTypeEnum>;

public sealed class ChessBoardStateEnumCompare : EnumCompare<ChessBoardStateEnum>;
