import { logIfBug } from '@/utils/caughtErrors';

/** Returns a file's content as Base64, or null if it can't be downloaded. */
export async function downloadAsBase64(url: string): Promise<string | null> {
  try {
    const response = await fetch(url).catch((_notReached) => null);
    if (!response?.ok) return null;
    const reader = new FileReader();
    const reading = new Promise((resolve, reject) => {
      reader.onload = resolve;
      reader.onerror = reject;
    });
    reader.readAsDataURL(await response.blob());
    await reading;
    return String(reader.result).split(',')[1] ?? '';
  } catch (error) {
    logIfBug(error);
    return null;
  }
}
