/*
 * Cuts an amount to a count, picks 亿, 万 or plain digits by its size, and rounds the abbreviated
 * ones to about three digits.
 */
import { grouped } from '#framework/core/helpers/format';
import { toCount } from '#framework/core/helpers/record';

interface RevenueOptions {
  thousandSep?: boolean;
  withYuan?: boolean;
  yuanSpace?: boolean;
}

/** An amount in yuan as the restaurant writes it: "12,345", "123万", "1.5亿". */
export function formatRevenueAbbrev(
  value: unknown,
  { thousandSep = true, withYuan = false, yuanSpace = true }: RevenueOptions = {},
): string {
  const unit = withYuan ? (yuanSpace ? ' 元' : '元') : '';
  const amount = toCount(value);
  if (amount >= 1e8) return `${threeDigits(amount / 1e8)}亿${unit}`;
  if (amount >= 1e6) return `${threeDigits(amount / 1e4)}万${unit}`;
  return (thousandSep ? grouped(amount) : String(amount)) + unit;
}

/**
 * The larger the quotient, the fewer the decimals: 1.23456789 gives '1.23', 12.3456789 gives
 * '12.3'. `Number` drops trailing zeros, so '1.50' becomes '1.5'.
 */
function threeDigits(quotient: number): string {
  const decimals = quotient >= 100 ? 0 : quotient >= 10 ? 1 : 2;
  return String(Number(quotient.toFixed(decimals)));
}
