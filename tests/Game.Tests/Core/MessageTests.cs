/*
 * Checks MessageDispatcher: the order of listeners, changes during delivery, nested messages,
 * recipients, logging and failing listeners, as well as subscriptions that end with their
 * component. Listeners write what they receive to `heard`, and comparing the whole list checks
 * order and number at once. Delivery happens within SendMessage, so results can be checked right
 * after it.
 */
namespace Hedgerow.Tests;

public sealed class MessageTests : IDisposable
{
    const string Name = "TEST";

    readonly TestGame game = new();
    readonly List<string> heard = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void Listeners_are_called_in_order_and_the_last_registration_is_removed_first()
    {
        void First(IMessage message) => heard.Add("first");
        void Second(IMessage message) => heard.Add("second");
        MessageDispatcher.AddListener(Name, First);
        MessageDispatcher.AddListener(Name, Second);
        MessageDispatcher.AddListener(Name, First);
        // First is registered twice, around Second. Removing the later entry leaves "first
        // second"; removing the earlier one would give "second first".
        MessageDispatcher.RemoveListener(Name, First);

        MessageDispatcher.SendMessage(Name);

        Assert.Equal(["first", "second"], heard);
    }

    [Fact]
    public void Changes_during_delivery_apply_to_the_next_message()
    {
        // The first message still goes to the listeners present when it was sent, so Last hears it
        // although Leaving has just removed it, and Late does not. The second message reaches Late
        // alone.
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
    public void A_message_sent_by_a_listener_arrives_first_and_leaves_the_outer_one_intact()
    {
        // The inner message is sent before the outer one's data is read. If both shared one
        // message object, the list would read "inner inner".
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
    public void A_message_to_a_node_reaches_its_listeners_and_one_to_a_text_reaches_all()
    {
        // The listener on the node hears what is sent to that node, and the one without a
        // recipient hears both messages. The recipient arrives as text, for a node its name: "all
        // Pet" and then "all 3".
        var node = new Node("Pet");
        MessageDispatcher.AddListener(node, Name, message => heard.Add("node"));
        MessageDispatcher.AddListener(Name, message => heard.Add($"all {message.Recipient}"));

        MessageDispatcher.SendMessage(null, node, Name, null);
        MessageDispatcher.SendMessage(Name, "3");

        Assert.Equal(["node", "all Pet", "all 3"], heard);
    }

    [Fact]
    public void Messages_without_a_listener_are_reported()
    {
        // A null listener must not count as a subscriber, or the message would not be reported.
        MessageDispatcher.AddListener(Name, null);
        MessageDispatcher.SendMessage(Name);
        MessageDispatcher.SendMessage(Name);

        Assert.Contains($"Message {Name} (no subscribers)", game.Lines);
    }

    [Fact]
    public void Repeated_messages_do_not_fill_the_log()
    {
        // A message is logged unless it has the same name as the one before. The three "falls" in
        // a row make one line, but "falls" after TEST is logged again, which gives four lines for
        // six messages.
        string[] sent = [Name, "falls", "falls", "falls", Name, "falls"];
        foreach (string name in sent) MessageDispatcher.SendMessage(name);

        Assert.Equal([Name, "falls", Name, "falls"], game.Lines.Where(line => line.StartsWith("Message ")).Select(line => line.Split(' ', ',')[1]));
    }

    [Fact]
    public void A_destroyed_component_receives_no_messages()
    {
        Subscriber subscriber = new Node("Subscriber").Add<Subscriber>();
        MessageDispatcher.SendMessage(Name);
        // Subscriber never removes its listener itself, so the dispatcher has to leave out
        // components that are destroyed. The count stays at the 1 from before.
        subscriber.Node.Destroy();
        MessageDispatcher.SendMessage(Name);

        Assert.Equal(1, subscriber.Received);
    }

    [Fact]
    public void A_failing_listener_affects_neither_the_others_nor_the_sender()
    {
        // Registered first, so the exception comes before the listener that works.
        MessageDispatcher.AddListener(DispatcherName.GOLD_CHANGE, _ => throw new InvalidOperationException("the page is broken"));
        MessageDispatcher.AddListener(DispatcherName.GOLD_CHANGE, _ => heard.Add("gold"));
        UserDataManager player = game.StartPlayer();
        int hammers = player.GetItemCount("Prop_5");
        // One call changes gold and an item. An exception that got out of the gold message could
        // cut the change short and cost the player the item.
        player.ChangePropCount("Gold=100+Prop_5=1", ERecordSundryType.None, true);
        Assert.Equal(["gold"], heard);
        Assert.Equal(hammers + 1, player.GetItemCount("Prop_5"));
    }

    sealed class Subscriber : Component
    {
        public int Received { get; private set; }

        protected override void Created() => MessageDispatcher.AddListener(Name, Receive);

        void Receive(IMessage message) => Received++;
    }

    [Fact]
    public void A_component_receives_the_data_of_messages_until_it_is_destroyed()
    {
        Component page = new Node("page").Add<ShowFPS>();
        page.Subscribe<int>(Name, number => heard.Add($"{number}"));
        // Watch calls back at once as well as for each message, so a page can show the current
        // state without waiting for a change. This gives the first "look"; the message then adds
        // "7" and "look", in the order of registration.
        page.Watch(Name, () => heard.Add("look"));
        MessageDispatcher.SendMessage(null, Name, 7);
        // Neither subscription is removed by hand. Both end with the node, so the 8 is not heard.
        page.Node.Destroy();
        MessageDispatcher.SendMessage(null, Name, 8);
        Assert.Equal(["look", "7", "look"], heard);
    }
}
