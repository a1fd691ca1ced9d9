/*
 * Serves both as a cell position and as a step between cells, so adding a direction to a cell
 * gives its neighbour. The operators and both Equals overloads rely on equal, which compares the
 * two fields.
 */
namespace MatchThree;

/// <summary>A cell of the board. Column 0 is the left edge, row 0 the bottom row; (-1, -1) means no cell.</summary>
public struct CoordinateInt : IEquatable<CoordinateInt>
{
    /// <summary>
    /// The default value of the struct is (0, 0), a real cell, so a field that should mean no cell
    /// has to be set to this explicitly.
    /// </summary>
    public static readonly CoordinateInt None = new(-1, -1);

    public int column;
    public int row;

    public CoordinateInt(int _column, int _row)
    {
        column = _column;
        row = _row;
    }

    public CoordinateInt(CoordinateInt copy) => this = copy;

    public readonly bool equal(CoordinateInt other) => column == other.column && row == other.row;

    /// <summary>
    /// Stepping down from (3, 4) adds (0, -1) and gives (3, 3).
    /// </summary>
    public static CoordinateInt operator +(CoordinateInt a, CoordinateInt b) => new(a.column + b.column, a.row + b.row);
    public static CoordinateInt operator -(CoordinateInt a, CoordinateInt b) => new(a.column - b.column, a.row - b.row);
    public static CoordinateInt operator -(CoordinateInt a) => new(-a.column, -a.row);
    public static bool operator ==(CoordinateInt a, CoordinateInt b) => a.equal(b);
    public static bool operator !=(CoordinateInt a, CoordinateInt b) => !a.equal(b);

    public readonly bool Equals(CoordinateInt other) => equal(other);
    public override readonly bool Equals(object? obj) => obj is CoordinateInt other && equal(other);
    public override readonly int GetHashCode() => HashCode.Combine(column, row);
    public override readonly string ToString() => $"({column}, {row})";
}
