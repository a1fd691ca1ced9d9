using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>The parts of the board that are neither pieces nor elements: background, tiles, and the covers that hide everything outside the tiles.</summary>
public sealed partial class BattleManager
{
    /// <summary>Seconds until the background covers the board, normally and when the player skips the bonus.</summary>
    const float CoverTime = 0.5f, QuickCoverTime = 0.2f;

    /// <summary>The depth of the tiles that form a seamless surface, such as chocolate.</summary>
    const int SurfaceDepth = 1;

    Node _scene = null!, _chessBoard = null!, _tileRoot = null!, _backGroundParent = null!;
    Picture _background = null!, _coverBackground = null!;
    BackgroundCover _holes = null!;

    /// <summary>Parent of all views of pieces and elements.</summary>
    public Node ElementRootObject { get; private set; } = null!;

    /// <summary>Shows the chapter's background.</summary>
    public void LoadBoardInfo()
    {
        int chapter = ChapterHelper.GetChapterId(CurrentLevelId);
        string name = ConfigUtil.ConfigChapterData.TryGetValue(chapter, out ConfigChapter? row) ? row.BattleBgName : "battle_1";
        Sprite? picture = ResourceManager.instance.LoadAsset<Sprite>(name, groupName: ResourceGroup);
        _background.Sprite = _coverBackground.Sprite = picture;
        FitBackground();
        SpriteLoader.instance.ShowAround(name);
    }

    /// <summary>Draws the cells of the board, and covers everything around them. Calls back when the board is visible.</summary>
    public void DrawTile(Action? onComplete = null)
    {
        GenerateTileBlock(onComplete);
        GenerateTileMask();
    }

    /// <summary>Draws the cells as one rounded shape. Calls back when it is visible.</summary>
    public void GenerateTileBlock(Action? onComplete = null)
    {
        var cells = new bool[MatchDataPool.TotalNumColumns, MatchDataPool.TotalNumRows];
        for (int column = 0; column < cells.GetLength(0); column++)
            for (int row = 0; row < cells.GetLength(1); row++) cells[column, row] = GameDirector.getInstance().tilesExistAtColumnRow(column, row);
        BoardPainter.Draw(_tileRoot, cells, onComplete);
    }

    /// <summary>Covers the cells around the board, so that pieces slide in from under its frame.</summary>
    public void GenerateTileMask()
    {
        GameDirector director = GameDirector.getInstance();
        var half = new Vector2(Cof_TileWidth, Cof_TileHeight) / 2;
        _holes.Areas.Clear();
        for (int column = -1; column <= MatchDataPool.TotalNumColumns; column++)
        {
            for (int row = -1; row <= MatchDataPool.TotalNumRows; row++)
            {
                if (director.tilesExistAtColumnRow(column, row)) continue;
                Vector2 middle = BattleHelper.GetPos(column, row);
                _holes.Areas.Add((
                    middle - half + new Vector2(ReachFrom(column - 1, row), ReachFrom(column, row - 1)),
                    middle + half - new Vector2(ReachFrom(column + 1, row), ReachFrom(column, row + 1)), 1));
            }
        }

        // Pieces come out from under the rim, which extends into the cells around the board.
        float ReachFrom(int column, int row) => director.tilesExistAtColumnRow(column, row) ? BoardPainter.Reach : 0;
    }

    /// <summary>Gets the occupied cells around a cell's lower left corner as a bit mask: 1 upper left, 2 upper right, 4 lower left, 8 lower right.</summary>
    public static int GetBlockIndex(int column, int row, Func<int, int, bool> exists) =>
        (exists(column - 1, row) ? 1 : 0) + (exists(column, row) ? 2 : 0) + (exists(column - 1, row - 1) ? 4 : 0) + (exists(column, row - 1) ? 8 : 0);

    /// <summary>Draws one corner of an element whose cells merge into one shape.</summary>
    public void GenerateBlock(int column, int row, Func<int, int, bool> exists, string prefix, int sortingOrder, Node?[,]? blocks)
    {
        if (blocks is null)
        {
            LogUtil.LogError($"The blocks '{prefix}' have no array to store them");
            return;
        }
        if (row >= blocks.GetLength(0) || column >= blocks.GetLength(1))
        {
            LogUtil.LogError($"The cell ({column}, {row}) is outside the {blocks.GetLength(1)} × {blocks.GetLength(0)} blocks '{prefix}'");
            return;
        }
        int index = GetBlockIndex(column, row, exists);
        Node? block = blocks[row, column];
        if (index == 0)
        {
            BattlePoolManager.instance.DespawnGameObject(block);
            blocks[row, column] = null;
            return;
        }
        block ??= blocks[row, column] = BattlePoolManager.instance.SpawnSprite();
        block.SetParent(ElementRootObject, keepPlace: false);
        block.WorldPosition = BattleHelper.GetPos(column, row) - new Vector2(Cof_TileWidth, Cof_TileHeight) / 2;
        block.Depth = SurfaceDepth;
        SpriteLoader.instance.LoadSprite(block.Get<Picture>(), prefix + index);
        BattleHelper.SetRendererSortingOrder(block, sortingOrder);
        block.Name = $"Block_{column}*{row}";
    }

    /// <summary>Redraws the four corners of a cell after an element was added.</summary>
    public void GenerateNewBlock(int column, int row, Func<int, int, bool> exists, string prefix, int sortingOrder, Node?[,]? blocks)
    {
        GenerateBlock(column, row, exists, prefix, sortingOrder, blocks);
        GenerateBlock(column + 1, row, exists, prefix, sortingOrder, blocks);
        GenerateBlock(column, row + 1, exists, prefix, sortingOrder, blocks);
        GenerateBlock(column + 1, row + 1, exists, prefix, sortingOrder, blocks);
    }

    /// <summary>Redraws the four corners of a cell after an element was removed.</summary>
    public void RemoveBlock(int column, int row, Func<int, int, bool> exists, string prefix, int sortingOrder, Node?[,]? blocks) =>
        GenerateNewBlock(column, row, exists, prefix, sortingOrder, blocks);

    /// <summary>Fades the background in over the board.</summary>
    public void DoBoardAlphaAnimation(int sortingOrder, Action? onComplete = null, bool isQuick = false)
    {
        _coverBackground.Node.IsActive = true;
        _coverBackground.Order = sortingOrder;
        _coverBackground.Node.Alpha = 0;
        _coverBackground.Node.FadeTo(1, isQuick ? QuickCoverTime : CoverTime).Ease(Eases.Linear).OnDone(() => onComplete?.Invoke());
    }

    public void ShowPieceBoard(bool isShow) => _chessBoard.IsActive = isShow;

    /// <summary>Scales the background up if the screen is taller than the picture. Runs every frame, because the window can be resized.</summary>
    void FitBackground()
    {
        if (_background?.Sprite is not { } picture) return;
        var scale = new Vector2(MathF.Max(1, GameManager.instance.GetRootCanvasHeight() / picture.Size.Y));
        if (_backGroundParent.Scale != scale) _backGroundParent.Scale = scale;
    }

    void FindSceneNodes()
    {
        _scene = ResourceManager.instance.LoadGameObject("BattleScene", GameManager.instance.Scene.Root, groupName: ResourceGroup)!;
        _chessBoard = _scene.Find("ChessBoard")!;
        _tileRoot = _chessBoard.Find("TileRoot")!;
        ElementRootObject = _chessBoard.Find("ElementRoot")!;
        _backGroundParent = _scene.Find("BackGroundParent")!;
        _backGroundParent.SetParent(World.Camera.Node, keepPlace: false);
        _background = _backGroundParent.Find("Background")!.Get<Picture>()!;
        _coverBackground = _backGroundParent.Find("Background_Cover")!.Get<Picture>()!;
        _background.Order = (int)EBattleOrderInLayer.BackGround * 10;
        _holes = Cover("TileMask", EBattleOrderInLayer.MaskFront);
        _bgMask = Cover("Background_Mask", EBattleOrderInLayer.MaskBackGround).Node.Add<MatchBGMask>();

        BackgroundCover Cover(string name, EBattleOrderInLayer order)
        {
            BackgroundCover cover = new Node(name, _tileRoot).Add<BackgroundCover>();
            cover.Source = _background;
            cover.Order = (int)order * 10;
            return cover;
        }
    }

    void ReleaseBoard()
    {
        Util.DestroyGameObject(_scene);
        // After a win, the background that covers the level stays until the scene ends, so that nothing reappears before the curtain closes.
        if (_backGroundParent.Exists() && _coverBackground.Node.IsActive && GameManager.instance.Scene.Root is { } root)
            _backGroundParent.SetParent(root, keepPlace: false);
        else Util.DestroyGameObject(_backGroundParent);
        World.Camera.Node.Position = Vector2.Zero;
    }
}
