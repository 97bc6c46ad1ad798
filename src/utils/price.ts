/** "499" or "548.90". A price that a service has put in words, such as "₹99 a month", stays as it is. */
export function priceText(price: string | number = ''): string {
  const written = String(price).trim();
  const amount = Number(written);
  return written && Number.isFinite(amount) ? amount.toFixed(2).replace('.00', '') : written;
}
