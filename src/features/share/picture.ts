import type { ShareCaption, ShareCardLayout, ShareRect } from '@design/companion/core';
import { type Canvas2D, type Picture, pngOf, recordDrawing } from '@/ui/canvas';
import { LINE_HEIGHT, layoutCaption } from './caption';

/** The one face that has the letters of all four languages. */
export const SHARE_FONT_FAMILY = 'Vazirmatn-Bold';

/** The preview and the PNG are this one picture. The caption's letters must have been loaded. */
export const recordShareCard = (
  layout: ShareCardLayout,
  caption: string,
  companion: HTMLImageElement | null,
): Picture => {
  const art = recordDrawing(layout.ops, layout.width, layout.height);
  return {
    ...art,
    draw: (canvas) => {
      art.draw(canvas);
      if (companion) drawCompanion(canvas, companion, layout.companion);
      if (layout.caption && caption) drawCaption(canvas, caption, layout.caption);
    },
  };
};

/** In Base64. */
export const encodeShareCardPng = (picture: Picture): string => {
  try {
    return pngOf(picture);
  } catch (cause) {
    throw new Error(`share card: ${(cause as Error).message}`, { cause });
  }
};

const drawCompanion = (canvas: Canvas2D, image: HTMLImageElement, box: ShareRect) => {
  const scale = Math.min(box.w / image.width, box.h / image.height);
  const width = image.width * scale;
  const height = image.height * scale;
  canvas.imageSmoothingQuality = 'high';
  canvas.drawImage(image, box.x + (box.w - width) / 2, box.y + box.h - height, width, height);
};

const drawCaption = (canvas: Canvas2D, text: string, box: ShareCaption) => {
  const { rect, rtl } = box;
  const setSize = (fontSize: number) => {
    canvas.font = `${fontSize}px "${SHARE_FONT_FAMILY}", sans-serif`;
  };
  canvas.direction = rtl ? 'rtl' : 'ltr';
  canvas.textAlign = 'start';
  canvas.fillStyle = box.textColor;
  const { lines, fontSize } = layoutCaption(text, box, (line, size) => {
    setSize(size);
    return canvas.measureText(line).width;
  });
  setSize(fontSize);
  const lineHeight = fontSize * LINE_HEIGHT;
  const top = rect.y + Math.max(0, rect.h - lines.length * lineHeight) / 2;
  lines.forEach((line, index) => {
    const baseline = top + (index + BASELINE) * lineHeight;
    canvas.fillText(line, rtl ? rect.x + rect.w : rect.x, baseline);
  });
};

/** How far down its line the letters stand. */
const BASELINE = 0.74;
