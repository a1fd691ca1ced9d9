/*
 * Carries pieces from a portal entrance to its partner exit. checkTransmitDrop starts a transfer,
 * updateTransmitingPieces moves it each frame, and checkTransmitEnd closes it once the piece has
 * stopped or left the exit cell. The real piece belongs to the exit cell from the start, and a
 * copy outside the grid is shown sinking into the entrance. Until the transfer ends, IsTransmiting
 * is set on both portals and the piece stays out of normalDropList.
 */
namespace MatchThree;

public sealed partial class DropControl
{
    List<BlockBase> transmitOutList => _level.getElementList(Ele_Transmit_Out)!;

    /// <summary>Sends pieces into free portals. Each pair of portals passes one piece at a time.</summary>
    void checkTransmitDrop()
    {
        List<BlockBase> exits = transmitOutList;
        for (int i = 0; i < exits.Count; i++)
        {
            ItemTransmit exit = (ItemTransmit)exits[i];
            if (!isNeedFillColumnRow(exit.Column, exit.Row)) continue;

            ItemTransmit? entrance = entranceOf(exit);
            // The entrance stays busy until checkTransmitEnd frees it, even if the exit cell has
            // become free before that.
            if (entrance == null || entrance.IsTransmiting) continue;
            Pieces? pieces = _level._chessBoard[entrance.Column, entrance.Row];
            if (pieces == null || !piecesCouldDropDown(pieces) || isCoverInTheWay(pieces, exit.Column, exit.Row)) continue;

            // If pieces can also fall past the entrance, the exit may be above it, and the same pieces would go round forever.
            if (!_level._tiles[exit.Column, exit.Row]!.ExistTransmitOut)
            {
                CoordinateInt pos = new(exit.Column, exit.Row);
                // A transfer is counted only after the guard has let it through.
                if (slideLoopGuard.isRepeatedSlide(pieces, pos)) continue;
                slideLoopGuard.countSlide(pieces, pos);
            }

            transmit(pieces, entrance, exit);
        }
    }

    void transmit(Pieces pieces, ItemTransmit entrance, ItemTransmit exit)
    {
        ItemBase? cover = _level._items[entrance.Column, entrance.Row].topOrderItem;
        moveInGrid(pieces, exit.Column, exit.Row);
        // The piece starts one cell above the exit, so that it appears to come out of it while
        // falling into place.
        pieces.CurrentPos = _level.pointForColumnRow(exit.Column, exit.Row + 1);
        piecesIntoDropping(pieces, DropType_Vertical, true, false);
        exit.TransmitingPieces = pieces;

        // Made after piecesIntoDropping, so that the copy takes over the falling state and type.
        // The next piece in the entrance column needs both to accept the copy as its leader. The
        // speed isn't copied along and is set separately.
        Pieces copy = createTransmitCopy(pieces, CoordinateInt.None, _level.pointForColumnRow(entrance.Column, entrance.Row));
        copy.SpeedY = pieces.SpeedY;
        entrance.TransmitingPieces = copy;
        newCreateNeedDropList.Add(copy);

        ItemBase? coverCopy = createTransmitCopyOfCover(cover, pieces, copy);
        if (coverCopy != null)
        {
            // The real cover travels with the real piece at the exit. Its copy goes to the
            // entrance, whose items are removed at the end.
            exit.addTransmitingItem(cover!);
            entrance.addTransmitingItem(coverCopy);
        }

        entrance.IsTransmiting = true;
        exit.IsTransmiting = true;
    }

    /// <summary>Moves pieces out of the exits, and their copies into the entrances by the same distance.</summary>
    void updateTransmitingPieces(float dt)
    {
        List<BlockBase> exits = transmitOutList;
        for (int i = 0; i < exits.Count; i++)
        {
            ItemTransmit exit = (ItemTransmit)exits[i];
            if (!exit.IsTransmiting || exit.TransmitingPieces is not { } pieces) continue;
            if (entranceOf(exit)?.TransmitingPieces is not { } copy) continue;

            updateFixedPiecesDrop(pieces, dt);
            // The distance is measured to the exit cell, even if the piece has already been
            // assigned to the cell below. With a tile height of 10 and 4 left to fall, the copy is
            // 6 below the entrance. Once the piece has passed the exit, the value is negative and
            // the copy sinks further.
            float left = pieces.CurrentPos.y - _level.pointForColumnRow(exit.Column, exit.Row).y;
            MatchVec2 from = _level.pointForColumnRow(exit.PartnerColumn, exit.PartnerRow);
            copy.CurrentPos = new MatchVec2(from.x, from.y - (Cof_TileHeight - left));
            copy.SpeedY = pieces.SpeedY;

            if (!pieces.isMatchStateNone()) continue;
            reportList.Add(copy);
            reportList.Add(pieces);
        }
    }

    void checkTransmitEnd()
    {
        List<BlockBase> exits = transmitOutList;
        for (int i = 0; i < exits.Count; i++)
        {
            ItemTransmit exit = (ItemTransmit)exits[i];
            if (!exit.IsTransmiting || exit.TransmitingPieces is not { } pieces) continue;
            bool inExit = pieces.Column == exit.Column && pieces.Row == exit.Row;
            // A piece that is still falling but already belongs to another cell has left the exit,
            // so its transfer ends too.
            if (pieces.DropState == DropState_Dropping && inExit) continue;

            ItemTransmit? entrance = entranceOf(exit);
            if (entrance?.TransmitingPieces is { } copy) removeCopy(copy);
            if (entrance != null)
            {
                foreach (ItemBase item in entrance.getAllTransmitingItem()) removeCopy(item);
                free(entrance);
            }

            free(exit);
            // From the next frame on, the normal loop moves the piece. A piece that has stopped
            // needs no further updates.
            if (pieces.DropState == DropState_Dropping) normalDropList.Add(pieces);
        }
    }

    void removeCopy(BlockBase copy)
    {
        post(new MsgBase(Msg_TransmitOver, copy.ObjUUID));
        _level.transmitCopyList.Remove(copy);
    }

    static void free(ItemTransmit transmit)
    {
        transmit.TransmitingPieces = null;
        transmit.clearTransmitingItems();
        transmit.IsTransmiting = false;
    }

    /// <summary>
    /// Gives null if the partner cell holds no entrance. No transfer starts then, and
    /// checkTransmitEnd frees only the exit.
    /// </summary>
    ItemTransmit? entranceOf(ItemTransmit exit) =>
        _level._items[exit.PartnerColumn, exit.PartnerRow].getFixedTypeItem(Ele_Transmit_In) as ItemTransmit;
}
