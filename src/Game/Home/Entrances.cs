/*
 * Ties two home page buttons to the names of their pages; the settings button also records its
 * click before the base class handles it.
 */
namespace Hedgerow;

/// <summary>Leads to the list of chapters.</summary>
public sealed class ChapterEntrance : HomeEntrance
{
    protected override string Page => "Page_Chapter";
}

public sealed class SettingsEntrance : HomeEntrance
{
    protected override string Page => "Page_Settings";

    protected override void OnClick()
    {
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_主界面_设置按钮, []);
        base.OnClick();
    }
}
