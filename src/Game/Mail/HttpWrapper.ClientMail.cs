namespace Hedgerow;

/// <summary>A letter with awards that the game itself has put into the mailbox.</summary>
public sealed class ClientAwardEmail
{
    /// <summary>The localisation key of the title.</summary>
    public string From = "";

    /// <summary>Awards in the format of <see cref="AwardText"/>.</summary>
    public string Award = "";
}

/// <summary>Letters with awards from the game itself. They are part of the save data and don't need a server.</summary>
public sealed partial class HttpWrapper
{
    List<ClientAwardEmail> clientAwards = [];
    string storedClientAwards = "";

    /// <summary>The letters that the player hasn't taken yet. Read again whenever other save data has been loaded.</summary>
    public IReadOnlyList<ClientAwardEmail> ClientAwardEmails
    {
        get
        {
            string stored = MemoryHelper.GetClientAwardEmail();
            if (stored != storedClientAwards)
                (clientAwards, storedClientAwards) = (JsonHelper.DeserializeObject<List<ClientAwardEmail>>(stored) ?? [], stored);
            return clientAwards;
        }
    }

    public void AddClientAwardEmail(ClientAwardEmail letter) => SaveClientAwardEmail([.. ClientAwardEmails, letter]);

    public void RemoveClientAwardEmail(ClientAwardEmail letter)
    {
        if (ClientAwardEmails.Contains(letter)) SaveClientAwardEmail([.. ClientAwardEmails.Where(other => other != letter)]);
        else LogUtil.LogError($"The mailbox has no letter '{letter.From}' with {letter.Award} to remove");
    }

    /// <summary>Grants the awards of a letter and removes it. Both are saved together, so that the player gets them exactly once.</summary>
    public List<Award> TakeClientAward(ClientAwardEmail letter)
    {
        if (!ClientAwardEmails.Contains(letter)) return [];
        // A newer version of the game may have written the letter on another machine.
        if (!CommonHelper.KnowsItems(letter.Award))
        {
            Permanent_FloatTips.Say("mail_needs_update");
            return [];
        }
        List<Award> awards = CommonHelper.ConvertAwards(letter.Award);
        RemoveClientAwardEmail(letter);
        UserDataManager.instance.ChangePropCount(awards, ERecordSundryType.来源_邮件下发, isBroadcastMessage: true);
        return awards;
    }

    void SaveClientAwardEmail(List<ClientAwardEmail> letters)
    {
        clientAwards = letters;
        storedClientAwards = letters.Count > 0 ? JsonHelper.SerializeObject(letters) : "";
        MemoryHelper.SetClientAwardEmail(storedClientAwards);
    }
}
