declare module 'react-native-razorpay' {
  import type { CheckoutOrder, CheckoutReceipt } from '@/platform/payment/paymentGateway';
  const RazorpayCheckout: { open(order: CheckoutOrder): Promise<CheckoutReceipt> };
  export default RazorpayCheckout;
}
