export const createSvg = (w, h, markup) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${w} ${h}" width="${w}" height="${h}">${markup}</svg>`;

export const embedPicture = (picture, { x, y, width, height }) =>
  picture.replace(/width="\d+" height="\d+">/, `x="${x}" y="${y}" width="${width}" height="${height}">`);
