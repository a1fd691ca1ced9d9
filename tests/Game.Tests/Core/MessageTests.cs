namespace Hedgerow.Tests;

public sealed class MessageTests : IDisposable
{
    const string Name = "TEST";

    readonly TestGame game = new();
    readonly List<string> heard = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_registration_is_called_in_order_and_the_last_ends_first()
    {
        void First(IMessage message) => heard.Add("first");
        void Second(IMessage message) => heard.Add("second");
        MessageDispatcher.AddListener(Name, First);
        MessageDispatcher.AddListener(Name, Second);
        MessageDispatcher.AddListener(Name, First);
        MessageDispatcher.RemoveListener(Name, First);

        MessageDispatcher.SendMessage(Name);

        Assert.Equal(["first", "second"], heard);
    }

    [Fact]
    public void Changes_made_while_a_message_is_delivered_hold_from_the_next_one_on()
    {
        void Late(IMessage message) => heard.Add("late");
        void Leaving(IMessage message)
        {
            heard.Add("leaving");
            MessageDispatcher.RemoveListener(Name, Leaving);
            MessageDispatcher.RemoveListener(Name, Last);
            MessageDispatcher.AddListener(Name, Late);
        }
        void Last(IMessage message) => heard.Add("last");
        MessageDispatcher.AddListener(Name, Leaving);
        MessageDispatcher.AddListener(Name, Last);

        MessageDispatcher.SendMessage(Name);
        MessageDispatcher.SendMessage(Name);

        Assert.Equal(["leaving", "last", "late"], heard);
    }

    [Fact]
    public void A_message_sent_by_a_listener_arrives_first_and_leaves_the_outer_one_whole()
    {
        MessageDispatcher.AddListener(Name, message =>
        {
            MessageDispatcher.SendMessage(this, "INNER", "inner");
            heard.Add((string)message.Data!);
        });
        MessageDispatcher.AddListener("INNER", message => heard.Add((string)message.Data!));

        MessageDispatcher.SendMessage(this, Name, "outer");

        Assert.Equal(["inner", "outer"], heard);
    }

    [Fact]
    public void A_node_hears_what_is_for_it_and_a_text_reaches_everybody()
    {
        var node = new Node("Pet");
        MessageDispatcher.AddListener(node, Name, message => heard.Add("node"));
        MessageDispatcher.AddListener(Name, message => heard.Add($"all {message.Recipient}"));

        MessageDispatcher.SendMessage(null, node, Name, null);
        MessageDispatcher.SendMessage(Name, "3");

        Assert.Equal(["node", "all Pet", "all 3"], heard);
    }

    [Fact]
    public void What_nobody_takes_is_reported()
    {
        MessageDispatcher.AddListener(Name, null);
        MessageDispatcher.SendMessage(Name);
        MessageDispatcher.SendMessage(Name);

        Assert.Contains($"Message {Name}, which nobody hears", game.Lines);
    }

    [Fact]
    public void What_is_sent_again_and_again_leaves_room_in_the_log()
    {
        string[] sent = [Name, "falls", "falls", "falls", Name, "falls"];
        foreach (string name in sent) MessageDispatcher.SendMessage(name);

        Assert.Equal([Name, "falls", Name, "falls"], game.Lines.Where(line => line.StartsWith("Message ")).Select(line => line.Split(' ', ',')[1]));
    }

    [Fact]
    public void A_component_that_is_gone_hears_nothing()
    {
        Ear ear = new Node("Ear").Add<Ear>();
        MessageDispatcher.SendMessage(Name);
        ear.Node.Destroy();
        MessageDispatcher.SendMessage(Name);

        Assert.Equal(1, ear.Heard);
    }

    [Fact]
    public void A_listener_that_fails_costs_neither_the_others_nor_the_sender_anything()
    {
        MessageDispatcher.AddListener(DispatcherName.GOLD_CHANGE, _ => throw new InvalidOperationException("the page is broken"));
        MessageDispatcher.AddListener(DispatcherName.GOLD_CHANGE, _ => heard.Add("gold"));
        UserDataManager player = game.StartPlayer();
        int hammers = player.GetItemCount("Prop_5");
        player.ChangePropCount("Gold=100+Prop_5=1", ERecordSundryType.None, true);
        Assert.Equal(["gold"], heard);
        Assert.Equal(hammers + 1, player.GetItemCount("Prop_5"));
    }

    sealed class Ear : Component
    {
        public int Heard { get; private set; }

        protected override void Created() => MessageDispatcher.AddListener(Name, Hear);

        void Hear(IMessage message) => Heard++;
    }

    [Fact]
    public void A_component_hears_what_a_message_carries_until_it_is_gone()
    {
        Component page = new Node("page").Add<ShowFPS>();
        page.Hear<int>(Name, number => heard.Add($"{number}"));
        page.Watch(Name, () => heard.Add("look"));
        MessageDispatcher.SendMessage(null, Name, 7);
        page.Node.Destroy();
        MessageDispatcher.SendMessage(null, Name, 8);
        Assert.Equal(["look", "7", "look"], heard);
    }
}
