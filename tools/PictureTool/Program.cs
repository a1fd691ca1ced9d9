using PictureTool;

// Takes pictures of the running game: see PictureOptions for what it understands.
if (PictureOptions.Read(args) is not { } options) return 2;
return VirtualScreen.RunsUnder(args) ?? Photographer.Run(options);
