/*
 * Holds inclusive bounds that Set replaces together and that Contains and the two sizes read.
 */
namespace MatchThree;

/// <summary>A rectangle of cells. The start and end values are inclusive.</summary>
public sealed class BoardRange
{
    public int StartColumn, EndColumn;
    public int StartRow, EndRow;

    /// <summary>
    /// Both ends count, hence the + 1: columns 2 to 5 give 5 - 2 + 1 = 4.
    /// </summary>
    public int Columns => EndColumn - StartColumn + 1;
    public int Rows => EndRow - StartRow + 1;

    public bool Contains(int column, int row) => column >= StartColumn && column <= EndColumn && row >= StartRow && row <= EndRow;

    public void Set(int startColumn, int endColumn, int startRow, int endRow)
    {
        (StartColumn, EndColumn) = (startColumn, endColumn);
        (StartRow, EndRow) = (startRow, endRow);
    }
}
