namespace Hedgerow;

/// <summary>The tabs at the top of a page. The selected one is highlighted.</summary>
public sealed class PageTabs : Component
{
    [Node("Tab_1")] MyButton Tab_1 = null!;
    [Node("Tab_2")] MyButton Tab_2 = null!;
    [Node("Tab_3")] MyButton Tab_3 = null!;

    MyButton[] All => [Tab_1, Tab_2, Tab_3];

    /// <summary>Sets the action of each tab.</summary>
    public void Begin(params Action[] clicked)
    {
        for (int i = 0; i < clicked.Length; i++) All[i].Clicked += clicked[i];
    }

    /// <summary>Shows the labels of all tabs, and highlights the selected one. Tabs are counted from 1.</summary>
    public void Show(int chosen, params string[] names)
    {
        for (int i = 0; i < All.Length; i++)
        {
            Node tab = All[i].Node, idle = tab.Find("Tran_Idle")!, select = tab.Find("Tran_Select")!;
            (idle.IsActive, select.IsActive) = (i + 1 != chosen, i + 1 == chosen);
            idle.Find("Txt_Idle")!.Get<Label>()!.SetStr(names[i]);
            select.Find("Txt_Select")!.Get<Label>()!.SetStr(names[i]);
        }
    }
}
