import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useDigits, useServices } from '@/app/services';
import { bidiIsolate, shapeDigits, useTranslator } from '@/i18n';
import { FootNote, spacing, useLatestAnswer } from '@/ui';

/** The application's version, and the server's once it has told it. */
export const VersionInfo = () => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { config } = useServices();
  const server = useServerVersion();
  const shown = (version: string) => bidiIsolate(shapeDigits(version, digits));
  return (
    <View style={{ gap: spacing.xs }}>
      <FootNote>{t('settings.about.version', { version: shown(config.appVersion) })}</FootNote>
      {server && <FootNote>{t('settings.about.server', { version: shown(server) })}</FootNote>}
    </View>
  );
};

const VERSION = /^\d{1,4}\.\d{1,4}\.\d{1,4}$/;

const useServerVersion = (): string | null => {
  const { metaApi } = useServices();
  const [version, setVersion] = useState<string | null>(null);
  const ask = useLatestAnswer();
  useEffect(() => {
    ask(metaApi.serverVersion(), ({ version }) => {
      if (VERSION.test(version)) setVersion(version);
    });
  }, [ask, metaApi]);
  return version;
};
