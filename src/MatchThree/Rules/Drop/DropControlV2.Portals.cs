namespace MatchThree;

public sealed partial class DropControlV2
{
    /// <summary>Leaves a copy of the piece, and of the cover that travels with it, at the portal's entrance.</summary>
    void piecesIntoTransmit(Pieces pieces, CoordinateInt exit)
    {
        CoordinateInt entrance = _level._tiles[exit.column, exit.row]!.PartnerTransmitInPos;
        CoordinateInt direction = _level.getMoveDirection(entrance.column, entrance.row);

        Pieces copy = createTransmitCopy(pieces, entrance + direction, _level.pointForColumnRow(entrance.column, entrance.row));
        copy.MirroringPieces = pieces;
        copy.MoveDirection = direction;
        createTransmitCopyOfCover(_level._items[entrance.column, entrance.row].topOrderItem, pieces, copy);
    }

    /// <summary>Moves copies into the entrance as their pieces come out of the exit. Removes them when those have arrived.</summary>
    void updateTransmitCopyPiecesMove()
    {
        List<BlockBase> copies = _level.transmitCopyList;
        for (int i = 0; i < copies.Count;)
        {
            if (copies[i] is not Pieces { MirroringPieces: { } real } copy)
            {
                i++;
                continue;
            }

            if (real.isMatchStateNone() && real.DropState == DropState_Dropping && !real.ArriveTargetPos)
            {
                float left = real.CurrentPos.distance(_level.pointForColumnRow(real.Column, real.Row));
                MatchVec2 target = _level.pointForColumnRow(copy.Column, copy.Row);
                copy.CurrentPos = target - new MatchVec2(left * copy.MoveDirection.column, left * copy.MoveDirection.row);
                i++;
                continue;
            }

            removeTransmitCopy(copy, i);
        }
    }

    /// <summary>Removes a copy and the copies of its covers, which come after it in the list.</summary>
    void removeTransmitCopy(Pieces copy, int index)
    {
        List<BlockBase> copies = _level.transmitCopyList;
        for (int i = index; i < copies.Count;)
        {
            BlockBase block = copies[i];
            if (block != copy && (block as IAttachedToPiece)?.AttachPieces != copy)
            {
                i++;
                continue;
            }

            copies.RemoveAt(i);
            post(new MsgBase(Msg_TransmitOver, block.ObjUUID));
        }
    }
}
