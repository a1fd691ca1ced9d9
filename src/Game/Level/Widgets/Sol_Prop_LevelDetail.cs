/*
 * Adds a frame to the shared prop button that reflects lock, selection and difficulty, and is
 * chosen anew whenever PropObj loads data or changes the selection.
 */
namespace Hedgerow;

/// <summary>A prop that can be taken into a level.</summary>
public sealed class Sol_Prop_LevelDetail : PropObj<Sol_Prop_LevelDetail>
{
    bool _isDifficultLevel;

    [Node("Img_Frame")] Image Img_Frame = null!;
    [Node("Tran_Selected")] Node Tran_Selected = null!;

    public void InitData(string propId, int count, bool isDifficultLevel)
    {
        // Must come before LoadData, which calls OnSelectStateChanged, where the frame depends on
        // it.
        _isDifficultLevel = isDifficultLevel;
        LoadData(propId, count);
    }

    protected override void OnSelectStateChanged()
    {
        Tran_Selected.IsActive = Selected;
        // The first match wins. SelectProp refuses timed props, so they get the chosen frame here
        // without being selected.
        string frame = !IsPropUnlock ? "prop_slot_locked"
            : Selected || Config.IsInfiniteProp == 1 ? "prop_slot_chosen"
            : _isDifficultLevel ? "prop_slot_violet" : "prop_slot";
        SpriteLoader.instance.LoadSprite(Img_Frame, frame);
    }
}
