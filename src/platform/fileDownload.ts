import { logIfBug } from '@/utils/caughtErrors';

/** Returns the file's content in Base64, or null if it can't be downloaded. */
export async function downloadAsBase64(url: string): Promise<string | null> {
  try {
    const answer = await fetch(url).catch((_notReached) => null);
    if (!answer?.ok) return null;
    const reader = new FileReader();
    const read = new Promise((resolve, reject) => {
      reader.onload = resolve;
      reader.onerror = reject;
    });
    reader.readAsDataURL(await answer.blob());
    await read;
    return String(reader.result).split(',')[1] ?? '';
  } catch (error) {
    logIfBug(error);
    return null;
  }
}
