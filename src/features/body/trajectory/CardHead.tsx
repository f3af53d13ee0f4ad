/*
 * Stacks a card's title over a caption that tells its range.
 */
import { View } from 'react-native';
import { Caption, Heading } from '../components/texts';

export const CardHead = ({ title, range }: { title: string; range: string }) => (
  <View>
    <Heading>{title}</Heading>
    <Caption>{range}</Caption>
  </View>
);
