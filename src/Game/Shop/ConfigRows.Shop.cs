namespace Hedgerow;

// Rows of tables: what is sold for money.

public sealed class ConfigGoldStore
{
    public int Id;
    public string Sort = "", Identifier = "", Tag = "", Price = "", PriceTag = "";
    [Awards] public string Awards = "";
    public int Buy_some_get_one_free;
    public string Prop_id = "", Tag_des = "", Logo = "", Title = "";
}
