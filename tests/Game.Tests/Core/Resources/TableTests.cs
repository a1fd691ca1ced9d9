/*
 * Checks the tables of the game and the signed files they are stored in. The tables are static
 * properties of ConfigUtil that can be read as soon as a TestGame exists, without booting its
 * resources. A signed file is a signature of 128 bytes followed by encrypted blocks: Decode
 * verifies and decrypts it, while Encode needs the keys given to FileEncoder.Use. Those keys are
 * shared state, so a test that sets them also removes them.
 */
using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace Hedgerow.Tests;

public sealed class TableTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void All_tables_are_available_before_anything_is_loaded()
    {
        Assert.Equal("Gold", ConfigUtil.ConfigItemData["Gold"].Id);
        Assert.Equal(5, ConfigUtil.ConfigItemData["Gold"].Type);
        // The second access must return the same object, so a table is read just once.
        Assert.Same(ConfigUtil.ConfigItemData, ConfigUtil.ConfigItemData);
        Assert.True(ConfigUtil.ConfigLevelData[1].Score_star3 > ConfigUtil.ConfigLevelData[1].Score_star1);
        // With ids that count up from 1, this holds only if no level is missing in between.
        Assert.Equal(ConfigUtil.ConfigLevelData.Count, ChapterHelper.MaxLevelId);
        Assert.Equal(ChapterHelper.MaxChapterId, ChapterHelper.GetChapterId(ChapterHelper.MaxLevelId));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Every_class_of_rows_has_a_table_that_can_be_read_even_without_rows()
    {
        PropertyInfo[] tables = typeof(ConfigUtil).GetProperties();
        // A class such as ConfigItem needs a property ConfigItemData. A new row class without its
        // property, or a property without its class, fails the comparison below.
        IEnumerable<string> classes = typeof(ConfigUtil).Assembly.GetExportedTypes().Select(static type => type.Name)
            .Where(static name => name.StartsWith("Config") && name != nameof(ConfigUtil));
        Assert.Equal(classes.Select(static name => $"{name}Data").Order(), tables.Select(static table => table.Name).Order());
        // Reading the property loads the table, so this also proves that each one has a readable
        // file.
        foreach (PropertyInfo table in tables) Assert.NotNull(table.GetValue(null));
        Assert.Empty(ConfigUtil.ConfigGoldStoreData);
        // Called through the interface, where a read-only table still has a Clear that must
        // refuse.
        Assert.Throws<NotSupportedException>(((IDictionary<string, ConfigItem>)ConfigUtil.ConfigItemData).Clear);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_table_without_a_file_fails_once_and_is_then_empty()
    {
        ReadOnlyDictionary<int, ConfigMissing>? rows = null;
        // The first call throws, yet leaves an empty table in rows. The second call finds it there
        // and returns it instead of failing again.
        Assert.Throws<InvalidDataException>(() => ConfigUtil.Rows(ref rows, static row => row.Id));
        Assert.Empty(ConfigUtil.Rows(ref rows, static row => row.Id));
    }

    [Fact]
    public void A_modified_table_is_rejected()
    {
        byte[] file = GameManager.BuiltIn.Load<DataAsset>("ConfigItem_TableData")!.Bytes;
        // The unchanged file can be read, so the failures below come from the changes alone.
        Assert.Contains("\"ConfigItem_TableData\"", Encoding.UTF8.GetString(FileHelper.Decode(file)!));
        // The first and last byte of the signature, then the first and last byte of the encrypted
        // blocks.
        foreach (int place in (int[])[0, 127, 128, file.Length - 1])
        {
            byte[] changed = [.. file];
            changed[place] ^= 1;
            Assert.Null(FileHelper.Decode(changed));
        }
        // Shorter than the signature itself. With the four changed files, this makes the 5 errors
        // expected below; the empty file has a message of its own.
        Assert.Null(FileHelper.Decode(file[..100]));
        Assert.Equal(5, game.Errors.Count(error => error.StartsWith("A signed file was changed")));
        Assert.Null(FileHelper.Decode([]));
        Assert.Contains("A signed file is empty: build the content again", game.Errors);
    }

    /// <summary>
    /// Padding adds at least one byte, so 31 bytes fit into 32 but 32 bytes need a further block
    /// and take 48. Even an empty content takes one block of 16.
    /// </summary>
    [Theory]
    [InlineData(0, 16)]
    [InlineData(31, 32)]
    [InlineData(32, 48)]
    public void A_signed_file_can_be_verified_by_any_RSA_library_and_has_whole_blocks(int length, int blocks)
    {
        // A key of 1024 bits gives signatures of 128 bytes, which is where the encrypted part
        // begins.
        using var rsa = RSA.Create(1024);
        using Aes cipher = SignedFile.CipherOf("leaf");
        byte[] plain = [.. Enumerable.Range(0, length).Select(i => (byte)i)];
        FileEncoder.Use(new RsaKey(rsa.ToXmlString(true)), cipher);
        byte[] file = FileHelper.Encode(plain)!;
        FileEncoder.Use(null, null);
        Assert.Equal(128 + blocks, file.Length);
        Assert.Equal(plain, SignedFile.Decrypt(cipher, file.AsSpan(128)));
        // The signature covers the encrypted bytes, not the plain ones, so it can be verified
        // without the cipher.
        Assert.True(rsa.VerifyData(file, 128, blocks, file[..128], HashAlgorithmName.MD5, RSASignaturePadding.Pkcs1));
    }

    [Fact]
    public void The_game_can_read_signed_files_but_not_write_them()
    {
        string file = Path.Combine(game.Folder, "signed");
        // No key for signing is set here, so the write produces no file at all.
        FileHelper.WriteStringToFile(file, "text", isEncode: true);
        Assert.False(File.Exists(file));
        File.WriteAllBytes(file, GameManager.BuiltIn.Load<DataAsset>("ConfigGlobal_TableData")!.Bytes);
        Assert.StartsWith("{", FileHelper.ReadStringFromFileRuntime(file, isDecode: true));
        // For a missing file this reader returns an empty text, where ReadStringFromFile returns
        // null.
        Assert.Equal("", FileHelper.ReadStringFromFileRuntime(file + "?"));
    }

    /// <summary>
    /// The name of the table may follow its rows. Rows without an id or with a repeated one are
    /// kept, which gives 3, and unknown properties are skipped. Missing rows give an empty array,
    /// and an unknown name gives some other table, shown as -1.
    /// </summary>
    [Theory]
    [InlineData("""{"Datas":[{"Id":"a","Value":"1"},{"Value":"no key","Other":3},{"Id":"a","Value":"2"}],"TableName":"ConfigGlobal_TableData"}""", 3)]
    [InlineData("""{"TableName":"ConfigGlobal_TableData"}""", 0)]
    [InlineData("""{"TableName":"SomethingElse","Datas":[{"Id":"a"}]}""", -1)]
    public void The_rows_of_a_table_have_the_class_with_its_name(string json, int rows)
    {
        TableDataBase table = TableDataBase.Read(Encoding.UTF8.GetBytes(json));
        Assert.Equal(rows, table is TableData<ConfigGlobal> known ? known.Datas.Length : -1);
    }

    /// <summary>A row class without a table.</summary>
    sealed class ConfigMissing
    {
        public int Id = 0;
    }
}
