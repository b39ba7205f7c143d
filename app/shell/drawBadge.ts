const SIZE = 32;

/** The address of an icon with a red count on it. Rejects when the icon cannot be loaded. */
export async function drawBadge(icon: string, label: string): Promise<string> {
  const image = new Image();
  image.src = icon;
  await image.decode();
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = SIZE;
  const surface = canvas.getContext('2d')!;
  surface.drawImage(image, 0, 0, SIZE, SIZE);

  const isWide = label.length > 2;
  const [x, y] = isWide ? [16, 12] : [22, 10];
  surface.fillStyle = '#ff0000';
  surface.beginPath();
  if (isWide) surface.rect(0, 0, SIZE, 24);
  else surface.arc(x, y, 12, 0, 2 * Math.PI);
  surface.fill();
  surface.fillStyle = '#ffffff';
  surface.font = `bold ${isWide ? 18 : 16}px Arial`;
  surface.textAlign = 'center';
  surface.textBaseline = 'middle';
  surface.fillText(label, x, y);
  return canvas.toDataURL('image/png');
}
