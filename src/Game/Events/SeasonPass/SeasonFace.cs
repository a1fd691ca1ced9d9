namespace Hedgerow;

/// <summary>The player's head and name as everybody sees them with the pass: in the golden frame, and in gold.</summary>
public sealed class SeasonFace : Component
{
    [Node("Img_Head")] Image Img_Head = null!;
    [Node("Txt_Name")] Label Txt_Name = null!;

    protected override void Started()
    {
        string head = UserDataManager.instance.GetUserHead();
        if (ConfigUtil.ConfigItemData.TryGetValue(head, out ConfigItem? item)) SpriteLoader.instance.LoadSprite(Img_Head, item.Icon);
        else LogUtil.LogError($"The player wears the head '{head}', which the table of items does not have");
        CommonHelper.SetNameText(Txt_Name, UserDataManager.instance.UserData.UserName);
        CommonHelper.SetUserTagTextState(Txt_Name, CommonHelper.GetPassUserTag(), Txt_Name.Color);
    }
}
