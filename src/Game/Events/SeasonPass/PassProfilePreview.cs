namespace Hedgerow;

/// <summary>A preview of the player's avatar and name with the pass: in a golden frame, and in golden letters.</summary>
public sealed class PassProfilePreview : Component
{
    [Node("Img_Head")] Image Img_Head = null!;
    [Node("Txt_Name")] Label Txt_Name = null!;

    protected override void Started()
    {
        string head = UserDataManager.instance.GetUserHead();
        if (ConfigUtil.ConfigItemData.TryGetValue(head, out ConfigItem? item)) SpriteLoader.instance.LoadSprite(Img_Head, item.Icon);
        else LogUtil.LogError($"The player's avatar '{head}' isn't in the item table");
        CommonHelper.SetNameText(Txt_Name, UserDataManager.instance.UserData.UserName);
        CommonHelper.SetUserTagTextState(Txt_Name, CommonHelper.GetPassUserTag(), Txt_Name.Color);
    }
}
