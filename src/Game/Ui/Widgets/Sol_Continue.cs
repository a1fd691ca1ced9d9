namespace Hedgerow;

/// <summary>The glowing text at the end of a reward page: "tap to continue" or "claim".</summary>
public sealed class Sol_Continue : Component, IWidget
{
    Node? _effectObj;

    [Node("")] MyButton _btn = null!;
    [Node("")] HitArea _image = null!;
    [Node("Txt_Continue")] Label Txt_Continue = null!;
    [Node("Tran_ContinueEffect")] Node Tran_ContinueEffect = null!;

    /// <summary>Called on a click on the text. Set by the page.</summary>
    public Action? HandleClick { get; set; }

    public void OnLoadedUIObj() => _btn.Clicked += () => HandleClick?.Invoke();

    /// <summary>Asks the player to continue or to claim something.</summary>
    public void InitData(int sortingOrder, bool isContinue, bool canClick = false) =>
        InitData(sortingOrder, isContinue ? "level_taptoc" : "common_claim", canClick);

    /// <param name="words">Localisation key of the text.</param>
    /// <param name="canClick">Whether the text itself can be clicked. Otherwise it only invites the player to tap anywhere.</param>
    public void InitData(int sortingOrder, string words, bool canClick)
    {
        _effectObj ??= ResourceManager.instance.LoadEffect("fx_ui_continue", Tran_ContinueEffect);
        _image.CatchesPointer = _btn.IsInteractable = canClick;
        Txt_Continue.SetStr(words);
        if (_effectObj is not null) Util.SetParticleSortingOrder(_effectObj, sortingOrder + 1);
        Util.SetCanvasSortingOrder(Txt_Continue.Node, sortingOrder + 2);
    }
}
