import { chartColors, useResolvedColorScheme } from '@/ui';

export const useChartColors = () => chartColors[useResolvedColorScheme()];
