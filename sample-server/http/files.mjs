import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import { reply } from './router.mjs';

const CONTENT_TYPES = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.gif': 'image/gif',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
  '.m3u8': 'application/vnd.apple.mpegurl',
  '.mpd': 'application/dash+xml',
  '.mp4': 'video/mp4',
  '.m4s': 'video/iso.segment',
  '.vtt': 'text/vtt; charset=utf-8',
};
const COMPRESSIBLE_TYPES = /text|json|svg|mpegurl|dash/;
const compress = promisify(gzip);

/**
 * Serves the files in `root`. They stay in memory until `forget` is called, for example after a new build.
 * @param {string} root
 * @param {(file: string) => string} getCacheControl
 */
export function createFileServer(root, getCacheControl) {
  const files = new Map();

  const load = async (relativePath) => {
    const filePath = path.join(root, relativePath);
    if (!filePath.startsWith(path.resolve(root) + path.sep)) return undefined;
    const type = CONTENT_TYPES[path.extname(filePath)] ?? 'application/octet-stream';
    try {
      const content = await readFile(filePath);
      const compressed =
        COMPRESSIBLE_TYPES.test(type) && content.length > 1000 ? await compress(content) : undefined;
      return { type, content, compressed };
    } catch {
      return undefined;
    }
  };

  return {
    forget: () => files.clear(),
    async serve(relativePath, requestHeaders) {
      const file = files.get(relativePath) ?? (await load(relativePath));
      if (!file) return undefined;
      files.set(relativePath, file);
      const sharedHeaders = { 'Content-Type': file.type, 'Cache-Control': getCacheControl(relativePath) };
      if (requestHeaders.range) return replyWithRange(file.content, requestHeaders.range, sharedHeaders);
      return file.compressed && /\bgzip\b/.test(requestHeaders['accept-encoding'] ?? '')
        ? reply(200, file.compressed, {
            ...sharedHeaders,
            'Content-Encoding': 'gzip',
            Vary: 'Accept-Encoding',
          })
        : reply(200, file.content, { ...sharedHeaders, 'Accept-Ranges': 'bytes' });
    },
  };
}

/** Returns the requested part of a file: "bytes=0-499", "bytes=500-" or, for the last 500 bytes, "bytes=-500". */
function replyWithRange(content, range, headers) {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? [];
  const start = from ? Number(from) : content.length - Number(to || NaN);
  const end = from && to ? Math.min(Number(to), content.length - 1) : content.length - 1;
  if (!(start >= 0 && start <= end)) {
    return reply(416, '', { ...headers, 'Content-Range': `bytes */${content.length}` });
  }
  return reply(206, content.subarray(start, end + 1), {
    ...headers,
    'Accept-Ranges': 'bytes',
    'Content-Range': `bytes ${start}-${end}/${content.length}`,
  });
}
