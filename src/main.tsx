import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { AppRegistry, Text, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

const Stack = createStackNavigator();
const Hello = () => (
  <View style={{ padding: 20 }}>
    <Text>GeltoCompanion</Text>
  </View>
);
const App = () => (
  <SafeAreaProvider>
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Hello" component={Hello} />
      </Stack.Navigator>
    </NavigationContainer>
  </SafeAreaProvider>
);
AppRegistry.registerComponent('GeltoCompanion', () => App);
AppRegistry.runApplication('GeltoCompanion', { rootTag: document.getElementById('root') });
