/*
 * Opens a row of flowers one after another while the player decides whether to rate the game. OK
 * remembers the decision, closes the page and opens the store. Cancel and the close button share
 * DoReturnBack, so both are recorded as a close.
 */
namespace Hedgerow;

/// <summary>Asks the player to rate the game in the store.</summary>
public sealed class Page_Rate : PopupPage
{
    const float FlowerTime = 0.18f, FirstFlower = 0.35f;

    [Node("SafePanel/Frame/Flowers")] Node Flowers = null!;
    [Node("SafePanel/Frame/Btn_OK")] MyButton Btn_OK = null!;
    [Node("SafePanel/Frame/Btn_Cancel")] MyButton Btn_Cancel = null!;

    public override void OnCloseBtnClick() => DoReturnBack();

    protected override void OnLoadedUIObj()
    {
        Btn_OK.Clicked += OnOkBtnClick;
        Btn_Cancel.Clicked += DoReturnBack;
        Figure[] flowers = [.. Flowers.GetAll<Figure>()];
        for (int i = 0; i < flowers.Length; i++)
        {
            // The delayed callback needs its own copy, because i has reached flowers.Length by the
            // time it runs.
            int place = i;
            flowers[i].Play("wait");
            // The flowers start at 0.35, 0.53, 0.71 and so on.
            Delay(FirstFlower + i * FlowerTime, () =>
            {
                flowers[place].Play("open");
                // The sounds go from 1 to 3, and later flowers repeat the third.
                GameManager.instance.Audio.PlayAudio($"sfx_StarBox_Star_Arrive_{Math.Min(place + 1, 3)}");
            });
        }
    }

    void OnOkBtnClick()
    {
        MemoryHelper.SetRateUsInfo(true);
        ReturnBack();
        CommonHelper.JumpToApplicationStore();
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_五星好评界面_评论按钮, []);
    }

    void DoReturnBack()
    {
        ReturnBack();
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_五星好评界面_关闭按钮, []);
    }
}
