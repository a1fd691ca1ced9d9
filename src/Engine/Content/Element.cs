/*
 * Turns template markup into a tree of elements, resolves references between templates and stores
 * the tree in binary form. Parse builds it from XML and notes a file and line for each element and
 * attribute, so that errors can point there. Expand returns a new tree, in which Change has
 * applied the user's attributes and children to a copy of the used template. Write stores
 * attributes as they stand, so a tree must be expanded first if no "use" is to remain.
 */
using System.Xml;

namespace Engine;

/// <summary>One element of a template's markup, with its source location.</summary>
public sealed class Element(string kind, string file, int line)
{
    public string Kind => kind;
    public string File => file;
    public int Line => line;
    public Dictionary<string, Attribute> Attributes { get; } = [];
    public List<Element> Children { get; } = [];

    public string? Name => this["name"];

    /// <summary>
    /// Null means that the attribute is absent. One written as "" gives an empty string.
    /// </summary>
    public string? this[string attribute] => Attributes.TryGetValue(attribute, out Attribute found) ? found.Value : null;

    /// <summary>An attribute's value with its own source location: if a template is used in another file, that file may override its attributes.</summary>
    public readonly record struct Attribute(string Value, string File, int Line)
    {
        public ContentException Error(string message) => new(File, Line, message);
    }

    public ContentException Error(string message) => new(file, line, message);

    /// <summary>Parses a markup file: one template, or several inside &lt;Templates&gt;.</summary>
    public static List<Element> ParseAll(string xml, string file)
    {
        Element root = Parse(xml, file);
        return root.Kind == "Templates" ? root.Children : [root];
    }

    public static Element Parse(string xml, string file)
    {
        using var reader = XmlReader.Create(new StringReader(xml), new XmlReaderSettings
        {
            IgnoreComments = true, IgnoreWhitespace = true, IgnoreProcessingInstructions = true,
        });
        var place = (IXmlLineInfo)reader;
        try
        {
            // Skips the XML declaration, because Read expects the reader to stand on a start tag.
            reader.MoveToContent();
            return Read(reader, place, file);
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error.LineNumber, error.Message);
        }
    }

    /// <summary>Returns a copy in which every "use" attribute is replaced by the template that it names, with the changes made at that place.</summary>
    public Element Expand(Func<string, Element?> findPart)
    {
        Element result;
        if (this["use"] is { } use)
        {
            Element part = findPart(use) ?? throw Attributes["use"].Error($"there is no template '{use}'");
            // Expanding the template first resolves the templates that it uses itself, and gives a
            // fresh copy, so changes made here don't reach other users.
            result = part.Expand(findPart);
            // Node fits any template. If A is a Node that uses the Button B, then a Button may use
            // A, but a Panel may not.
            if (Kind != "Node" && Kind != result.Kind)
                throw Error($"'{use}' is a {result.Kind}, not a {Kind}: write <{result.Kind} use=\"{use}\"> or <Node use=\"{use}\">");
            result.Change(this, findPart);
            // Change has just copied the user's own "use" into the result, so it can't be removed
            // earlier.
            result.Attributes.Remove("use");
            return result;
        }
        result = new Element(Kind, file, line);
        foreach ((string name, Attribute value) in Attributes) result.Attributes[name] = value;
        foreach (Element child in Children) result.Children.Add(child.Expand(findPart));
        return result;
    }

    /// <summary>Writes the element without source locations, which only the content builder needs.</summary>
    public void Write(BinaryWriter to)
    {
        to.Write(Kind);
        to.Write7BitEncodedInt(Attributes.Count);
        foreach ((string name, Attribute value) in Attributes)
        {
            to.Write(name);
            to.Write(value.Value);
        }
        to.Write7BitEncodedInt(Children.Count);
        foreach (Element child in Children) child.Write(to);
    }

    public static Element Read(BinaryReader from, string file)
    {
        var element = new Element(from.ReadString(), file, 0);
        // Names are read before values, as Write stores them: C# evaluates the index before the
        // right-hand side.
        for (int left = from.Read7BitEncodedInt(); left > 0; left--)
            element.Attributes[from.ReadString()] = new Attribute(from.ReadString(), file, 0);
        for (int left = from.Read7BitEncodedInt(); left > 0; left--) element.Children.Add(Read(from, file));
        return element;
    }

    /// <summary>
    /// Expects the reader on a start tag and leaves it on the node after the whole element, where
    /// the caller's loop continues.
    /// </summary>
    static Element Read(XmlReader reader, IXmlLineInfo place, string file)
    {
        var element = new Element(reader.LocalName, file, place.LineNumber);
        while (reader.MoveToNextAttribute()) element.Attributes[reader.LocalName] = new Attribute(reader.Value, file, place.LineNumber);
        // IsEmptyElement is false on an attribute. Without this step, a self-closing element with
        // attributes would take its next siblings as children.
        reader.MoveToElement();
        bool isEmpty = reader.IsEmptyElement;
        reader.Read();
        while (!isEmpty && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType != XmlNodeType.Element)
                throw new ContentException(file, place.LineNumber, $"unexpected text '{reader.Value.Trim()}' between elements: use a Label");
            element.Children.Add(Read(reader, place, file));
        }
        if (!isEmpty) reader.Read();
        return element;
    }

    /// <summary>Applies the changes from the element that uses this template: "Txt_Title.text" sets an attribute of a descendant,
    /// child elements with a known name change that child, others are added.</summary>
    void Change(Element user, Func<string, Element?> findPart)
    {
        foreach ((string name, Attribute value) in user.Attributes)
        {
            // The last dot counts: "A.B.text" sets "text" on the descendant named "A.B". Without a
            // dot, the index is -1 and the whole name is set on this element.
            int dot = name.LastIndexOf('.');
            Element target = this;
            if (dot > 0) target = Below(name[..dot]) ?? throw value.Error($"'{user["use"]}' contains no '{name[..dot]}'");
            target.Attributes[name[(dot + 1)..]] = value;
        }
        foreach (Element child in user.Children)
        {
            // Children without a name match nothing, so they are added.
            if (Children.Find(own => own.Name is not null && own.Name == child.Name) is not { } known)
            {
                Children.Add(child.Expand(findPart));
                continue;
            }
            if (child.Kind != "Node" && child.Kind != known.Kind) throw child.Error($"'{child.Name}' of '{user["use"]}' is a {known.Kind}, not a {child.Kind}");
            known.Change(child, findPart);
        }
    }

    /// <summary>
    /// Searches depth first in document order. If a name occurs twice, the first one wins.
    /// </summary>
    Element? Below(string name)
    {
        foreach (Element child in Children)
            if ((child.Name == name ? child : child.Below(name)) is { } found) return found;
        return null;
    }
}
